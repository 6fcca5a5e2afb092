#include <gmock/gmock.h>

#include <filesystem>
#include <map>
#include <regex>
#include <set>
#include <string>

#include "engine/device/files.h"
#include "foundation/localization/string_table.h"
#include "foundation/util/composite_format.h"

namespace foundation {
namespace {

const std::string Root = HC_SOURCE_DIR;

// Every text that stands literally where the game expects a key: in calls that localize what they get, and in the text
// attributes of view files.
std::map<std::string, std::string> KeysInUse() {
    const std::regex inCode(
        R"((?:Localize|SetLocalizationKey|ShowAlertMessageTip|ShowErrorPopup|ShowInfoPopup|AddTabInfo|AddMessageTip)\(\s*"([a-z0-9_]+)\")");
    const std::regex inViews(R"rx(\b(?:text|placeholder|title)="([a-z][a-z0-9]*(?:_[a-z0-9]+)+)")rx");
    std::map<std::string, std::string> keys;
    for (const char* folder : {"/src", "/assets/views"}) {
        if (!std::filesystem::exists(Root + folder)) continue;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(Root + folder)) {
            const std::string kind = entry.path().extension();
            if (kind != ".cpp" && kind != ".h" && kind != ".xml") continue;
            const std::string content = engine::ReadFile(entry.path()).value_or("");
            const std::regex& pattern = kind == ".xml" ? inViews : inCode;
            for (std::sregex_iterator match(content.begin(), content.end(), pattern), end; match != end; ++match) {
                keys.emplace((*match)[1], entry.path().lexically_relative(Root));
            }
        }
    }
    return keys;
}

TEST(EnglishStringsTest, HoldEveryKeyInUse) {
    const StringTable strings = ParseStrings(engine::ReadFile(Root + "/assets/strings/en.json").value());
    for (const auto& [key, file] : KeysInUse()) {
        EXPECT_TRUE(strings.contains(key)) << "assets/strings/en.json lacks \"" << key << "\", used by " << file;
    }
}

TEST(EnglishStringsTest, StandOnceAndCanBeFilled) {
    const std::string file = engine::ReadFile(Root + "/assets/strings/en.json").value();
    const std::regex line("\n\\s*(\"[^\"]+\"):");
    std::set<std::string> seen;
    for (std::sregex_iterator match(file.begin(), file.end(), line), end; match != end; ++match) {
        EXPECT_TRUE(seen.insert((*match)[1]).second) << (*match)[1] << " stands there twice";
    }
    const std::vector<FormatArg> arguments(6, 7);
    for (const auto& [key, text] : ParseStrings(file)) {
        const bool named = std::regex_search(text, std::regex("\\{[a-z_]+\\}"));
        EXPECT_TRUE(named || TryFormat(text, arguments)) << key << ": " << text;
    }
}

}  // namespace
}  // namespace foundation
