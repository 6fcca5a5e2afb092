/*
 * Puts the English texts of a driver command into the game's language by looking them up
 * backwards. Translated tries a text against the formats of en.json, takes the key that fits best
 * and fills that key's string in the selected language with the values it found. The values are
 * translated in the same way, through TranslatedList. InTheGamesLanguage decides which words of a
 * command are texts at all.
 */
#include "tour/playtest/translation.h"

#include <algorithm>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/device.h"
#include "engine/device/files.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/localization/string_table.h"
#include "foundation/util/composite_format.h"
#include "foundation/util/number_signs.h"

namespace tour {
namespace {

using foundation::LocalizationManager;
using Values = std::vector<std::string>;

// Here each word after the command is translated; for the commands of the next list just the first
// one is, as numbers follow it.
constexpr std::string_view CommandsOfTextsOnly[] = {"press", "expect", "expect-no", "scroll-to"};
constexpr std::string_view CommandsOfATextAndNumbers[] = {"press-twice", "hold", "drag", "wait-for"};

const foundation::StringTable& EnglishTexts() {
    static const foundation::StringTable texts = foundation::ParseStrings(
        engine::ReadFile(engine::Device::Current().Folders().package + "/strings/en.json").value());
    return texts;
}

// What {0}, {1}, … of a format stand for in a text; nothing when the format doesn't give that text.
std::optional<Values> ValuesIn(std::string_view text, std::string_view format) {
    Values values;
    for (auto open = format.find('{'); open != std::string_view::npos; open = format.find('{')) {
        if (!text.starts_with(format.substr(0, open)) || format.substr(open + 2, 1) != "}") return std::nullopt;
        const auto index = static_cast<std::size_t>(format[open + 1] - '0');
        text.remove_prefix(open);
        format.remove_prefix(open + 3);
        // A value reaches to the first place where the format's next plain piece occurs, or to the
        // end of the text if nothing follows. Two placeholders side by side have an empty piece
        // between them, which gives 0 and so no match, just as an empty value does.
        const auto end = format.empty() ? text.size() : text.find(format.substr(0, format.find('{')));
        if (end == 0 || end == std::string_view::npos) return std::nullopt;
        // Placeholders may come in another order than their numbers, as in "{1} of {0}".
        values.resize(std::max(values.size(), index + 1));
        values[index] = text.substr(0, end);
        text.remove_prefix(end);
    }
    return text == format ? std::optional(values) : std::nullopt;
}

std::string WithTheLanguagesSigns(std::string number) {
    const auto signs = foundation::NumberSigns::Current();
    // Both signs are exchanged in a single pass. Where the language has them the other way round,
    // "1,234.5" becomes "1.234,5"; two replacements in a row would turn the first one's result
    // back.
    for (char& c : number) c = c == ',' ? signs.Group : c == '.' ? signs.Decimal : c;
    return number;
}

std::string Translated(const std::string& text);

// A value may be a list of texts, as "Sun/Wed/Sat" is.
std::string TranslatedList(const std::string& list) {
    const auto slash = list.find('/');
    if (slash == std::string::npos) return Translated(list);
    return Translated(list.substr(0, slash)) + "/" + TranslatedList(list.substr(slash + 1));
}

std::string Translated(const std::string& text) {
    if (text.find_first_not_of("0123456789.,%+") == std::string::npos) return WithTheLanguagesSigns(text);
    std::string_view bestKey;
    std::size_t bestFit = 0;
    Values bestValues;
    for (const auto& [key, english] : EnglishTexts()) {
        // The likes of "{0}d" would fit the names of elements.
        if (english != text && english.find(' ') == std::string::npos) continue;
        const std::optional<Values> values = ValuesIn(text, english);
        if (!values) continue;
        // The text that leaves least to its values is the one meant; of equal ones, the first by key.
        std::size_t fit = text.size();
        // What remains is the number of letters that the format itself supplies: for "Day 4", "Day
        // {0}" scores 5 - 1 = 4, and a format that is exactly "Day 4" would win with 5.
        for (const std::string& value : *values) fit -= value.size();
        if (fit < bestFit || (fit == bestFit && key > bestKey)) continue;
        bestKey = key;
        bestFit = fit;
        bestValues = *values;
    }
    // No format had a letter in common with the text, so it is taken for a name or for something
    // typed. A score above 0 also means that each value is shorter than the text, so translating
    // the values comes to an end.
    if (bestFit == 0) return text;
    std::vector<foundation::FormatArg> arguments;
    for (const std::string& value : bestValues) arguments.emplace_back(TranslatedList(value));
    return foundation::FormatOrRaw(LocalizationManager::GetRawString(bestKey), arguments);
}

}  // namespace

engine::Script::Words InTheGamesLanguage(engine::Script::Words command) {
    const std::string& language = LocalizationManager::SelectedLanguageId();
    if (language.empty() || language == "en" || command.size() < 2) return command;
    if (std::ranges::count(CommandsOfTextsOnly, command[0]) > 0)
        std::transform(command.begin() + 1, command.end(), command.begin() + 1, Translated);
    if (std::ranges::count(CommandsOfATextAndNumbers, command[0]) > 0) command[1] = Translated(command[1]);
    return command;
}

}  // namespace tour
