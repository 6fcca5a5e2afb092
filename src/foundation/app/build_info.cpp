/*
 * Turns the text that a build carries about itself into fields, by a table of keys that serves
 * reading and writing alike. When BuildInfo is made, it loads that text, passes version and build
 * number to the device's facts and swaps the build number in the settings for its own. The earlier
 * number is read before that, so the two can be compared.
 */
#include "foundation/app/build_info.h"

#include <fmt/format.h>

#include <sstream>
#include <stdexcept>

#include "base/parse_number.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "foundation/util/text_case.h"

namespace foundation {
namespace {

constexpr std::string_view BuildInfoHeading = "[BuildInfo]";
constexpr std::string_view LastRunKey = "LastRunBuildNumber";

// A line holds a text or a flag.
struct BuildInfoLine {
    // Text or Flag must be set in each entry: ToString follows Flag whenever Text is null.
    std::string_view Key;
    std::string BuildInfoData::*Text = nullptr;
    bool BuildInfoData::*Flag = nullptr;
};

// A new field needs an entry here to be read and written. The order is that of ToString's lines.
constexpr BuildInfoLine BuildInfoLines[] = {
    {"AppVersion", &BuildInfoData::AppVersion},
    {"BuildNumber", &BuildInfoData::BuildNumber},
    {"BuildDate", &BuildInfoData::BuildDate},
    {"IsRetail", nullptr, &BuildInfoData::IsRetail},
    {"IsUnityDevelopment", nullptr, &BuildInfoData::IsUnityDevelopment},
    {"CompanyName", &BuildInfoData::CompanyName},
    {"ProductName", &BuildInfoData::ProductName},
    {"iPhoneBundleIdentifier", &BuildInfoData::iPhoneBundleIdentifier},
};

bool ReadBuildFlag(const std::string& text) {
    // Case doesn't matter, so the "True" that ToString writes can be read back.
    const std::string word = ToLower(text);
    if (word != "true" && word != "false") throw std::runtime_error("'" + text + "' is neither true nor false");
    return word == "true";
}

}  // namespace

BuildInfoData BuildInfoData::Load(std::string_view text) {
    std::istringstream lines{std::string(text)};
    std::string line;
    std::getline(lines, line);
    // getline leaves the '\r' of a Windows line end, and the heading would not match with it.
    if (line.ends_with('\r')) line.pop_back();
    if (line != BuildInfoHeading) throw std::runtime_error("Not a BuildInfo");

    BuildInfoData data;
    while (std::getline(lines, line)) {
        // The first colon divides the line, so "BuildDate: 10:30" has the value "10:30". Lines
        // without a colon and unknown keys are passed over, and of a repeated key the last one
        // counts.
        const std::size_t colon = line.find(':');
        if (colon == std::string::npos) continue;
        const std::string value(base::TrimBlanks(std::string_view(line).substr(colon + 1)));
        for (const BuildInfoLine& known : BuildInfoLines) {
            if (known.Key != line.substr(0, colon)) continue;
            if (known.Text) data.*known.Text = value;
            if (known.Flag) data.*known.Flag = ReadBuildFlag(value);
        }
    }
    return data;
}

std::string BuildInfoData::ToString() const {
    std::string text(BuildInfoHeading);
    for (const BuildInfoLine& line : BuildInfoLines) {
        text += fmt::format("\n{}: {}", line.Key, line.Text ? this->*line.Text : this->*line.Flag ? "True" : "False");
    }
    return text;
}

BuildInfo::BuildInfo() {
    engine::Device& device = engine::Device::Current();
    try {
        const auto text = engine::ReadFile(device.Folders().package + "/BuildInfo.txt");
        // Without a file there is no log entry. Here as after an error, data_ stays empty and the
        // settings keep the number they had.
        if (!text) return;
        data_ = BuildInfoData::Load(*text);
    } catch (const std::exception& error) {
        engine::LogError("<BuildInfo> {}", error.what());
        return;
    }
    engine::LogInfo("{}", data_->ToString());
    device.Info().appVersion = data_->AppVersion;
    device.Info().buildNumber = data_->BuildNumber;

    // Empty when no number was stored before, which HasBuildNumberChanged reports as a change if
    // this build has a number.
    lastRunBuildNumber_ = device.Settings().Text(LastRunKey, "");
    engine::LogInfo("Last run build number: {}", lastRunBuildNumber_);
    device.Settings().SetText(LastRunKey, data_->BuildNumber);
    device.Settings().Save();
}

const BuildInfoData* BuildInfo::Data() {
    // The first call while the app runs makes the instance, and so reads the file.
    const BuildInfo* info = Instance();
    return info && info->data_ ? &*info->data_ : nullptr;
}

}  // namespace foundation
