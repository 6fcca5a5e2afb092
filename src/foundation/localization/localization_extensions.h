#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "foundation/util/composite_format.h"

namespace foundation {

enum class LocalizationPreprocess : std::int32_t { None, AllUpperCase, AllLowerCase, FirstUpperCase, CamelCase };

enum class NumberType : std::int32_t { Short, Middle, Long, LongWithComma };

// The user's text for a key, filled with its arguments: Localize("stage_n", stage). A key without a text gives itself,
// and a text that can't be filled stays as it is. Named fills such as {coin_name} are replaced at the end.
std::string LocalizeWith(std::string_view key, FormatArgs args);
// The same in another letter case, tags left alone; named fills stay.
std::string LocalizeWith(std::string_view key, LocalizationPreprocess preprocess, FormatArgs args);
// For what is written again and again, like a clock: it replaces `text` and uses the room that this has. Neither the
// key nor an argument may lie in `text`.
void LocalizeInto(std::string& text, std::string_view key, LocalizationPreprocess preprocess, FormatArgs args);

template <class... Args>
std::string Localize(std::string_view key, const Args&... args) {
    if constexpr (sizeof...(Args) == 0) {
        return LocalizeWith(key, {});
    } else {
        const FormatArg list[] = {FormatArg(args)...};
        return LocalizeWith(key, list);
    }
}
template <class... Args>
std::string Localize(std::string_view key, LocalizationPreprocess preprocess, const Args&... args) {
    if constexpr (sizeof...(Args) == 0) {
        return LocalizeWith(key, preprocess, {});
    } else {
        const FormatArg list[] = {FormatArg(args)...};
        return LocalizeWith(key, preprocess, list);
    }
}

// A finished text in another letter case, tags left alone.
std::string ChangeCase(std::string_view text, LocalizationPreprocess preprocess);

// The texts for named fills: the configuration "localization_fills", renewed at each log-in.
struct LocalizationFills {
    std::map<std::string, std::string, std::less<>> Keys;
};
void SetLocalizationFills(LocalizationFills fills);

// Numbers in less and less room: 9,999 and 19K; 9999, 19,999 and 100K; 999999 and 1500K. All give 10M. What is left
// over is cut off.
std::string ToShortNumber(std::int64_t number);
std::string ToMiddleNumber(std::int64_t number);
std::string ToLongNumber(std::int64_t number, bool withComma = false);
std::string ToNumber(std::int64_t number, NumberType numberType);

// Durations, from seconds. From a day on all but the last two show days and hours.
std::string ToTimer(std::int64_t seconds);              // 23:59:59
std::string ToTimerWithLetters(std::int64_t seconds);   // 23h 59m
std::string ToTimerShort(std::int64_t seconds);         // the largest unit alone: 2d, 23h, 0m
std::string ToTimerShortPrecise(std::int64_t seconds);  // the same, with seconds below a minute
std::string ToTimerDaysOrH(std::int64_t seconds);       // hours up to 24, then "2 days"

}  // namespace foundation
