#include <gmock/gmock.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/device/files.h"
#include "foundation/localization/string_table.h"
#include "foundation/util/composite_format.h"

namespace foundation {
namespace {

const std::string Root = HC_SOURCE_DIR;

// Behind these a text in quotes is a key: calls that localize what they get, and attributes of view files.
constexpr const char* Calls[] = {"Localize(",      "SetLocalizationKey(", "ShowAlertMessageTip(", "ShowErrorPopup(",
                                 "ShowInfoPopup(", "AddTabInfo(",         "AddMessageTip("};
constexpr const char* Attributes[] = {" text=", " key=", " placeholder=", " localizationKey="};

// The texts in quotes that follow a word.
std::vector<std::string> QuotedAfter(const std::string& content, const std::string& word) {
    std::vector<std::string> found;
    for (auto at = content.find(word); at != std::string::npos; at = content.find(word, at + 1)) {
        const auto open = content.find_first_not_of(" \n", at + word.size());
        if (open == std::string::npos || content[open] != '"') continue;
        found.push_back(content.substr(open + 1, content.find('"', open + 1) - open - 1));
    }
    return found;
}

bool LooksLikeAKey(const std::string& text) {
    const bool plain =
        std::ranges::all_of(text, [](char c) { return c == '_' || (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9'); });
    return plain && text.find('_') != std::string::npos && text.back() != '_';
}

// With a file that uses it.
std::map<std::string, std::string> KeysInUse() {
    std::map<std::string, std::string> keys;
    const auto collect = [&](const std::string& folder, const std::set<std::string>& kinds, const auto& words) {
        if (!std::filesystem::exists(Root + folder)) return;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(Root + folder)) {
            if (!kinds.contains(entry.path().extension())) continue;
            const std::string content = engine::ReadFile(entry.path()).value_or("");
            for (const char* word : words) {
                for (const std::string& text : QuotedAfter(content, word)) {
                    if (LooksLikeAKey(text)) keys.emplace(text, entry.path().lexically_relative(Root));
                }
            }
        }
    };
    collect("/src", {".cpp", ".h"}, Calls);
    collect("/assets/views", {".xml"}, Attributes);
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
    std::set<std::string> seen;
    for (const std::string& key : QuotedAfter(file, "\n")) {
        EXPECT_TRUE(seen.insert(key).second) << key << " stands there twice";
    }
    const std::vector<FormatArg> arguments(6, 7);
    for (const auto& [key, text] : ParseStrings(file)) {
        const auto brace = text.find('{');
        const bool named = brace != std::string::npos && text[brace + 1] >= 'a';
        EXPECT_TRUE(named || TryFormat(text, arguments)) << key << ": " << text;
    }
}

}  // namespace
}  // namespace foundation
