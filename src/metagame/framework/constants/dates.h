#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace foundation {
enum class Language : std::int32_t;
}

namespace metagame {

namespace WeekDays {

// Folds any number into a week: 1 is Sunday, 7 Saturday.
std::int32_t ClampWeekDay(std::int32_t day);
// The key of the day's short name.
std::string GetShortDayName(std::int32_t day);

}  // namespace WeekDays

// Reads a date of a configuration, "2026-12-31T23:59:59Z", with up to seven digits of fraction or an offset such as
// "+01:00" instead of the Z, as seconds since 1970. Nothing for any other text.
std::optional<std::int64_t> ParseIso8601(std::string_view text);

// Date and time of a moment (seconds since 1970) in UTC, as people write them in a language: "31.12.2026 23:59:59",
// "12/31/2026 11:59:59 PM". Without one, in the game's.
std::string ToLocalizedDateTime(std::int64_t time, foundation::Language language);
std::string ToLocalizedDateTime(std::int64_t time);

}  // namespace metagame
