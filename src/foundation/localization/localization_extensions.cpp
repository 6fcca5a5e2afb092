/*
 * Fetches raw texts from LocalizationManager, puts arguments and named fills into them and changes
 * their letter case. The overloads of LocalizeWith and LocalizeInto share Fill, which reads the
 * raw text, formats it and cleans its colour tags. The number and timer functions build on the
 * same path, choosing a unit by size and leaving the wording of time units to the strings. The one
 * piece of state held here is the table of named fills, which SetLocalizationFills replaces as a
 * whole.
 */
#include "foundation/localization/localization_extensions.h"

#include <utility>
#include <vector>

#include "foundation/localization/localization_manager.h"
#include "foundation/time/date_time.h"
#include "foundation/util/text_case.h"

namespace foundation {
namespace {

constexpr std::int64_t Minute = 60;
constexpr std::int64_t Hour = 60 * Minute;

LocalizationFills& Fills() {
    static LocalizationFills fills;
    return fills;
}

// Translators may write colours in quotes; labels want them without.
void UnquoteColors(std::string& text) {
    // Only tags that begin exactly like this are touched: <color="#ff0000"> becomes
    // <color=#ff0000>, while a quoted colour name keeps its quotes.
    constexpr std::string_view quoted = "<color=\"#";
    for (auto tag = text.find(quoted); tag != std::string::npos; tag = text.find(quoted, tag + 1)) {
        const auto end = text.find('>', tag);
        // With no '>' after this tag there is none after any later one either, so nothing more can
        // be done.
        if (end == std::string::npos) return;
        std::string plain = text.substr(tag, end - tag);
        std::erase(plain, '"');
        text.replace(tag, end - tag, plain);
    }
}

void Fill(std::string& text, std::string_view key, FormatArgs args) {
    // The view points into the manager's tables, or at the key itself if it has no text. That is
    // why the key must not lie in `text`, which is cleared next.
    const std::string_view raw = LocalizationManager::GetRawString(key);
    text.clear();
    // Without arguments the raw text is taken untouched, so a "{0}" in it stays visible. If
    // formatting fails, the assignment overwrites whatever was appended before the failure.
    if (args.empty() || !AppendFormat(text, raw, args)) text = raw;
    UnquoteColors(text);
}

bool IsFillCharacter(char c) {
    return c == '_' || (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

// The names in {braces}, in order.
std::vector<std::string> FillNames(std::string_view text) {
    // The names are copied because the caller changes the text while it walks through them. A
    // placeholder with a format, such as "{0:N0}", is no name, since ':' ends the run before the
    // '}'.
    std::vector<std::string> names;
    for (auto open = text.find('{'); open != std::string_view::npos; open = text.find('{', open + 1)) {
        std::size_t end = open + 1;
        while (end < text.size() && IsFillCharacter(text[end])) ++end;
        if (end > open + 1 && end < text.size() && text[end] == '}') {
            names.emplace_back(text.substr(open + 1, end - open - 1));
        }
    }
    return names;
}

void ReplaceAll(std::string& text, std::string_view what, std::string_view with) {
    // The search goes on behind the inserted text, so a fill that contains its own placeholder
    // can't loop for ever. `what` must not be empty.
    for (auto at = text.find(what); at != std::string::npos; at = text.find(what, at + with.size())) {
        text.replace(at, what.size(), with);
    }
}

std::string ChangeCase(std::string_view run, LocalizationPreprocess preprocess, std::string_view culture) {
    switch (preprocess) {
        case LocalizationPreprocess::AllUpperCase:
            return ToUpper(run, culture);
        case LocalizationPreprocess::AllLowerCase:
            return ToLower(run, culture);
        case LocalizationPreprocess::FirstUpperCase:
            return ToSentence(run, culture);
        case LocalizationPreprocess::CamelCase:
            return ToTitle(run, culture);
        case LocalizationPreprocess::None:
            break;
    }
    return std::string(run);
}

std::string Days(std::int64_t seconds) {
    return Localize("day_abbreviation", seconds / SecondsPerDay);
}
std::string Hours(std::int64_t hours) {
    return Localize("hour_abbreviation", hours);
}
std::string Minutes(std::int64_t minutes) {
    return Localize("minute_abbreviation", minutes);
}
std::string DaysAndHours(std::int64_t seconds) {
    // The remainder of the day is cut to whole hours: 93,600 seconds are 1 day and 7,200 seconds,
    // thus 2 hours.
    return Days(seconds) + " " + Hours(seconds % SecondsPerDay / Hour);
}

std::string Thousands(std::int64_t number) {
    return std::to_string(number / 1'000) + "K";
}
std::string Millions(std::int64_t number) {
    return std::to_string(number / 1'000'000) + "M";
}
std::string Grouped(std::int64_t number) {
    return FormatText("{0:N0}", number);
}

}  // namespace

std::string LocalizeWith(std::string_view key, FormatArgs args) {
    std::string text;
    Fill(text, key, args);
    // The names are collected once, after the arguments are in. A name brought in by an argument
    // is therefore replaced too, while one that only a fill's text brings in stays in braces.
    // Names without a fill also stay.
    for (const std::string& name : FillNames(text)) {
        if (const auto fill = Fills().Keys.find(name); fill != Fills().Keys.end()) {
            ReplaceAll(text, "{" + name + "}", fill->second);
        }
    }
    return text;
}

std::string LocalizeWith(std::string_view key, LocalizationPreprocess preprocess, FormatArgs args) {
    std::string text;
    LocalizeInto(text, key, preprocess, args);
    return text;
}

void LocalizeInto(std::string& text, std::string_view key, LocalizationPreprocess preprocess, FormatArgs args) {
    Fill(text, key, args);
    // Changing the case builds a new string, so the room in `text` serves the whole job only with
    // None.
    if (preprocess != LocalizationPreprocess::None) text = ChangeCase(text, preprocess);
}

std::string ChangeCase(std::string_view text, LocalizationPreprocess preprocess) {
    if (preprocess == LocalizationPreprocess::None) return std::string(text);
    const LocalizationLanguage* language = LocalizationManager::SelectedLocalizationLanguage();
    // No entry is selected when the build doesn't list the chosen language; the case functions
    // then get an empty culture.
    const std::string culture = language ? language->CultureInfo : "";

    std::string out;
    // Cuts the text into runs and tags: "go <b>now</b>" gives "go ", "<b>", "now" and "</b>". Each
    // run is converted on its own, so the case functions don't see what stood before a tag.
    for (std::string_view rest = text; !rest.empty();) {
        std::size_t length = rest.find_first_of("<>");
        if (length != 0) {
            out += ChangeCase(rest.substr(0, length), preprocess, culture);
        } else {
            const auto close = rest.find('>');
            // A tag needs something between its brackets. A lone '<', a lone '>' or the '<' of
            // "<>" is copied as one character, which also makes sure that the loop moves on.
            length = rest[0] == '<' && close != std::string_view::npos && close > 1 ? close + 1 : 1;
            out += rest.substr(0, length);
        }
        // In the last run length is npos, and remove_prefix must not be given more than is left.
        rest.remove_prefix(std::min(length, rest.size()));
    }
    return out;
}

void SetLocalizationFills(LocalizationFills fills) {
    Fills() = std::move(fills);
}

std::string ToShortNumber(std::int64_t number) {
    // Negative numbers fall below the first limit here and in the two functions that follow, so
    // they are never shortened.
    if (number < 10'000) return Grouped(number);
    // Thousands go on up to ten million to keep more digits: 9,999,999 gives "9999K", and
    // 10,000,000 gives "10M".
    return number < 10'000'000 ? Thousands(number) : Millions(number);
}

std::string ToMiddleNumber(std::int64_t number) {
    if (number < 10'000) return std::to_string(number);
    if (number < 100'000) return Grouped(number);
    return number < 10'000'000 ? Thousands(number) : Millions(number);
}

std::string ToLongNumber(std::int64_t number, bool withComma) {
    if (number < 10'000) return std::to_string(number);
    if (number < 1'000'000) return withComma ? Grouped(number) : std::to_string(number);
    return number < 10'000'000 ? Thousands(number) : Millions(number);
}

std::string ToNumber(std::int64_t number, NumberType numberType) {
    switch (numberType) {
        case NumberType::Middle:
            return ToMiddleNumber(number);
        case NumberType::Long:
            return ToLongNumber(number, false);
        case NumberType::LongWithComma:
            return ToLongNumber(number, true);
        // Short and any value outside the enum end up here.
        default:
            return ToShortNumber(number);
    }
}

std::string ToTimer(std::int64_t seconds) {
    if (seconds >= SecondsPerDay) return DaysAndHours(seconds);
    // Each part is what the larger unit leaves over: 3,725 seconds are 1 hour, 2 minutes and 5
    // seconds, thus "01:02:05".
    return FormatText("{0:D2}:{1:D2}:{2:D2}", seconds / Hour, seconds % Hour / Minute, seconds % Minute);
}

std::string ToTimerWithLetters(std::int64_t seconds) {
    if (seconds >= SecondsPerDay) return DaysAndHours(seconds);
    return Hours(seconds / Hour) + " " + Minutes(seconds % Hour / Minute);
}

std::string ToTimerShort(std::int64_t seconds) {
    if (seconds >= SecondsPerDay) return Days(seconds);
    return seconds >= Hour ? Hours(seconds / Hour) : Minutes(seconds / Minute);
}

std::string ToTimerShortPrecise(std::int64_t seconds) {
    // From 60 seconds on the shorter form takes over, so 59 shows seconds and 60 shows 1 minute.
    return seconds < Minute ? Localize("second_abbreviation", seconds) : ToTimerShort(seconds);
}

std::string ToTimerDaysOrH(std::int64_t seconds) {
    // The first hour of the second day still counts in hours: 89,999 seconds give 24 hours, and
    // 90,000 give 1 day.
    if (seconds < SecondsPerDay + Hour) return Hours(seconds / Hour);
    const std::int64_t days = seconds / SecondsPerDay;
    // The singular serves from 25 hours up to the end of the second day, because days are cut off,
    // not rounded.
    return Localize(days == 1 ? "day_unabbreviated_singular" : "day_unabbreviated_plural", days);
}

}  // namespace foundation
