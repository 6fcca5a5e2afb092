/*
 * Writes each event as a line of JSON to a file and keeps what it knows of the installation in the
 * device's settings. Initialize must come before LogEvent: it measures the file, and size_ then
 * decides between appending, beginning anew and moving the full file aside.
 */
#include "analytics/pipeline/local_gravo_binding.h"

#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/device/guid.h"
#include "foundation/time/date_time.h"

namespace analytics {
namespace {

constexpr const char* InstallIdKey = "analytics-installid";
constexpr const char* FirstVersionKey = "analytics-firstversion";
constexpr const char* ActivationKey = "analytics-activation";
constexpr const char* SessionsKey = "analytics-sessions";

nlohmann::ordered_json ToJson(const Parameters& parameters) {
    auto object = nlohmann::ordered_json::object();
    for (const auto& [key, value] : parameters) object[key] = value;
    return object;
}

std::int64_t Now() {
    return engine::SystemClock().UtcMicroseconds() / 1'000'000;
}

}  // namespace

LocalGravoBinding::LocalGravoBinding(std::string file)
    : file_(file.empty() ? engine::Device::Current().Folders().persistent + "/events.log" : std::move(file)) {}

void LocalGravoBinding::Initialize(const GravoSettings&, bool) {
    engine::Settings& settings = engine::Device::Current().Settings();
    // The install id stands for all three facts: once it is there, none of them is written again.
    if (!settings.Has(InstallIdKey)) {
        settings.SetText(InstallIdKey, engine::RandomGuid());
        settings.SetText(FirstVersionKey, engine::Device::Current().Info().appVersion);
        settings.SetText(ActivationKey, foundation::FromEpoch(Now()).ToInvariantText());
    }
    settings.SetInt(SessionsKey, settings.Int(SessionsKey) + 1);
    settings.Save();
    // With an error code, a missing file throws nothing and counts as empty.
    std::error_code missing;
    const auto size = std::filesystem::file_size(file_, missing);
    size_ = missing ? 0 : static_cast<std::size_t>(size);
}

void LocalGravoBinding::LogEvent(std::string_view eventId, const Parameters& parameters, bool oneTime) {
    nlohmann::ordered_json line{{"time", Now()}, {"event", eventId}};
    if (oneTime) line["oneTime"] = true;
    if (!headers_.Empty()) line["headers"] = ToJson(headers_);
    line["parameters"] = ToJson(parameters);
    // Texts may hold anything; what isn't UTF-8 is written as replacement characters.
    const std::string text = line.dump(-1, ' ', false, nlohmann::ordered_json::error_handler_t::replace) + '\n';
    // An empty file takes even a line above the limit. With 1,048,500 bytes in it, a line of 100
    // would make 1,048,600, more than 1,048,576, so a new file begins.
    if (size_ > 0 && size_ + text.size() > LargestFile) {
        std::error_code ignored;
        // Replaces an older ".1", so no more than two files stay.
        std::filesystem::rename(file_, file_ + ".1", ignored);
        size_ = 0;
    }
    std::ofstream out(file_, size_ == 0 ? std::ios::trunc : std::ios::app);
    // Only what was written counts towards the size; an event that fails is lost with a warning.
    if (out << text)
        size_ += text.size();
    else
        engine::LogWarning("Events can't be written to {}.", file_);
}

void LocalGravoBinding::SetHeaderModifier(std::string_view key, std::string_view value) {
    // Goes with the lines written from now on; a second value for a key replaces the first.
    headers_[std::string(key)] = value;
}

std::string LocalGravoBinding::ActivationDate() const {
    return engine::Device::Current().Settings().Text(ActivationKey);
}
// IsFirstSession rests on this count, which Initialize raises each time it runs.
std::int32_t LocalGravoBinding::SessionCount() const {
    return engine::Device::Current().Settings().Int(SessionsKey);
}
std::string LocalGravoBinding::FirstInstallId() const {
    return engine::Device::Current().Settings().Text(InstallIdKey);
}
std::string LocalGravoBinding::FirstInstallAppVersion() const {
    return engine::Device::Current().Settings().Text(FirstVersionKey);
}

}  // namespace analytics
