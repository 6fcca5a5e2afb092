/*
 * Compares the string tables with the sources and views that use them. The tests read the source
 * tree itself and find keys by plain text search, not by parsing C++ or XML, so they depend on how
 * calls and attributes are written. One helper cuts quoted texts out of a file and another decides
 * which of them look like keys; what is left must be in the English table. The German table is
 * then held against the English one, entry by entry.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <map>
#include <regex>
#include <set>
#include <string>
#include <vector>

#include "engine/device/files.h"
#include "foundation/localization/string_table.h"
#include "foundation/localization/strings_version.h"
#include "foundation/util/composite_format.h"

namespace foundation {
namespace {

// The build defines this folder, and all paths below are made from it.
const std::string Root = HC_SOURCE_DIR;

// Behind these a text in quotes is a key. Those of view files are checked when the view is loaded.
constexpr const char* KeyCalls[] = {"Localize(", "SetKey("};
// These also take finished texts: only words that are joined by underscores count.
constexpr const char* KeyOrTextCalls[] = {
    "SetText(",    "ShowAlertMessageTip(", "ShowMessageTip(", "ShowErrorPopup(", "ShowInfoPopup(",
    "AddTabInfo(", "AddMessageTip(",       "ShowEmpty(",      "ShowLocked(",     "ShowFailed("};

// The texts in quotes that follow a word.
std::vector<std::string> QuotedAfter(const std::string& content, const std::string& word) {
    std::vector<std::string> found;
    for (auto at = content.find(word); at != std::string::npos; at = content.find(word, at + 1)) {
        // Skipping spaces and line breaks finds an argument that was wrapped onto the next line.
        // If something other than a quote follows, such as a variable, there is no text to check.
        const auto open = content.find_first_not_of(" \n", at + word.size());
        if (open == std::string::npos || content[open] != '"') continue;
        // From SetKey("stage_n") with the word "SetKey(" this takes stage_n. The text ends at the
        // next quote, so an escaped quote would cut it short.
        found.push_back(content.substr(open + 1, content.find('"', open + 1) - open - 1));
    }
    return found;
}

// One that ends with an underscore is only the beginning of a key.
bool LooksLikeAKey(const std::string& text) {
    // "stage_n" passes, "Stage 7" fails for its capital and its space, and "stage_" fails for its
    // end. An empty text counts as plain here, so it has to be ruled out before back() is called.
    const bool plain =
        std::ranges::all_of(text, [](char c) { return c == '_' || (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9'); });
    return plain && !text.empty() && text.back() != '_';
}

// The contents of a folder's files, by path.
std::map<std::string, std::string> FilesIn(const std::string& folder) {
    std::map<std::string, std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Root + folder)) {
        if (entry.is_regular_file() && entry.path().extension() != ".md") {
            // Paths are kept relative to the root and so begin without a slash, as the folder
            // checks on views expect. A file that can't be read counts as empty.
            files[entry.path().lexically_relative(Root)] = engine::ReadFile(entry.path()).value_or("");
        }
    }
    return files;
}

TEST(EnglishStringsTest, HoldEveryKeyInUse) {
    const StringTable strings = ParseStrings(engine::ReadFile(Root + "/assets/strings/en.json").value());
    // Figures have a SetKey too.
    std::set<std::string> figures;
    // The file names without their extension are the names that a figure's SetKey may be given.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Root + "/assets/figures"))
        figures.insert(entry.path().stem());
    for (const auto& [file, content] : FilesIn("/src")) {
        const auto check = [&](const char* call, bool takesTexts) {
            for (const std::string& key : QuotedAfter(content, call)) {
                // For calls that take both, a single word like "ok" is let through as finished
                // text, while one with an underscore must be a key.
                if (!LooksLikeAKey(key) || (takesTexts && key.find('_') == std::string::npos)) continue;
                EXPECT_TRUE(strings.contains(key) || figures.contains(key))
                    << "assets/strings/en.json lacks \"" << key << "\", used by " << file;
            }
        };
        for (const char* call : KeyCalls) check(call, false);
        for (const char* call : KeyOrTextCalls) check(call, true);
    }
}

// A label's text="…" is shown as it stands, which is right for signs and numbers only. Words are key="…".
TEST(EnglishStringsTest, AreTheOnlyWordsInTheGamesViews) {
    for (const auto& [file, content] : FilesIn("/assets/views")) {
        if (file.starts_with("assets/views/gallery/") || file.starts_with("assets/views/debug/")) continue;
        if (file.ends_with("/DummyProviderLoginPopup.xml")) continue;  // only developers see it
        for (const char* label : {"<Label ", "<SmartText "}) {
            for (auto at = content.find(label); at != std::string::npos; at = content.find(label, at + 1)) {
                // The search is limited to one tag, up to its closing bracket. The space before
                // the word keeps out attributes whose names merely end in "text".
                for (const std::string& text : QuotedAfter(content.substr(at, content.find('>', at) - at), " text=")) {
                    const auto letters = std::ranges::count_if(text, [](unsigned char c) { return std::isalpha(c); });
                    // One letter is allowed, so "x3" passes and "OK" doesn't. Texts that begin
                    // with a dollar sign are exempt.
                    EXPECT_TRUE(letters < 2 || text.starts_with('$'))
                        << file << ": text=\"" << text << "\" must be a key=";
                }
            }
        }
    }
}

TEST(EnglishStringsTest, StandOnceAndCanBeFilled) {
    const std::string file = engine::ReadFile(Root + "/assets/strings/en.json").value();
    std::set<std::string> seen;
    // Looks at the raw file, because a parsed table holds a key only once. The first quoted text
    // of a line is taken as its key, so this needs one entry to a line and no blank lines between
    // them.
    for (const std::string& key : QuotedAfter(file, "\n")) {
        EXPECT_TRUE(seen.insert(key).second) << key << " stands there twice";
    }
    // Six arguments, enough for the placeholders {0} to {5}; a text that asks for more fails.
    const std::vector<FormatArg> arguments(6, 7);
    for (const auto& [key, text] : ParseStrings(file)) {
        const auto brace = text.find('{');
        // A small letter after the first brace means a named placeholder, like {name}, which
        // numbered arguments can't fill.
        const bool named = brace != std::string::npos && text[brace + 1] >= 'a';
        EXPECT_TRUE(named || TryFormat(text, arguments)) << key << ": " << text;
    }
}

// The placeholders and tags of a text, in whatever order.
std::multiset<std::string> MarksOf(const std::string& text) {
    // "<b>{0}</b>" gives "<b>", "{0}" and "</b>". A multiset ignores their order, which a
    // translation may change, but still notices when one is missing or doubled.
    static const std::regex mark(R"(<[^>]*>|\{[^}]*\})");
    return {std::sregex_token_iterator(text.begin(), text.end(), mark), std::sregex_token_iterator()};
}

TEST(GermanStringsTest, HaveTheKeysPlaceholdersAndTagsOfTheEnglishOnes) {
    const std::string file = "content/server/strings/de.json";
    const StringTable english = ParseStrings(engine::ReadFile(Root + "/assets/strings/en.json").value());
    const StringTable german = ParseStrings(engine::ReadFile(Root + "/" + file).value());
    for (const auto& [key, text] : english) {
        const auto found = german.find(key);
        if (found == german.end()) {
            ADD_FAILURE() << file << " lacks \"" << key << "\": " << text;
        } else {
            EXPECT_EQ(MarksOf(found->second), MarksOf(text)) << key;
        }
    }
    for (const auto& [key, text] : german) {
        // The other direction: the version entry is the one key that the German file may have to
        // itself.
        EXPECT_TRUE(english.contains(key) || key == StringsVersionKey) << "only " << file << " has \"" << key << '"';
    }

    // The game fetches only what is newer than itself.
    const std::string shipped = engine::ReadFile(Root + "/assets/strings/localization_metadata.json").value();
    // The same helper reads a value here, since the word it looks for ends with the key's colon.
    // If the entry is missing, at(0) throws and the test fails.
    const std::string version = QuotedAfter(shipped, std::string(StringsVersionKey) + "\":").at(0);
    // Strictly greater, as an equal version would not be fetched.
    EXPECT_TRUE(StringsVersion::Parse(german.at(StringsVersionKey)).value() > StringsVersion::Parse(version).value());
}

}  // namespace
}  // namespace foundation
