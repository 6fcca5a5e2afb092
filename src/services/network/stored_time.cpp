/*
 * Writes durations and moments as text and reads them back without loss. The fraction is always a
 * count of ten-millionths of a second, the unit of DateTime::Duration, so it needs all seven
 * digits: ".5000000" is half a second.
 */
#include "services/network/stored_time.h"

#include <fmt/format.h>

#include <cstdio>
#include <stdexcept>

namespace services {

using foundation::DateTime;

std::string ToDurationText(DateTime::Duration duration) {
    // Splitting the absolute length keeps all parts positive; the sign is put in front at the end.
    // Minus 26 hours gives one day and two hours, so "-1.02:00:00".
    const auto length = std::chrono::abs(duration);
    const auto days = std::chrono::floor<std::chrono::days>(length);
    const std::chrono::hh_mm_ss clock(length - days);
    std::string text = duration.count() < 0 ? "-" : "";
    if (days.count() > 0) text += fmt::format("{}.", days.count());
    text += fmt::format("{:02}:{:02}:{:02}", clock.hours().count(), clock.minutes().count(), clock.seconds().count());
    if (clock.subseconds().count() > 0) text += fmt::format(".{:07}", clock.subseconds().count());
    return text;
}

std::optional<DateTime::Duration> FromDurationText(const std::string& text) {
    const bool negative = text.starts_with('-');
    // Brings both forms to one pattern. In "02:03:04.5000000" the first dot comes after the first
    // colon, so there are no days and "0." goes in front; "1.02:03:04" stays as it is.
    const std::string whole = (text.find('.') < text.find(':') ? "" : "0.") + text.substr(negative ? 1 : 0);
    int days = 0, hours = 0, minutes = 0, seconds = 0, fraction = 0;
    // Four fields are enough because the fraction may be absent, and it then stays 0.
    if (std::sscanf(whole.c_str(), "%6d.%2d:%2d:%2d.%7d", &days, &hours, &minutes, &seconds, &fraction) < 4)
        return std::nullopt;
    const auto length = DateTime::Duration(fraction) + std::chrono::days(days) + std::chrono::hours(hours) +
                        std::chrono::minutes(minutes) + std::chrono::seconds(seconds);
    return negative ? -length : length;
}

std::string ToRoundTripText(const DateTime& time) {
    // The remainder of the time of day after whole seconds, which is the part that Second() leaves
    // out.
    const auto fraction = (time - time.Midnight()) % std::chrono::seconds(1);
    return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}.{:07}Z", time.Year(), time.Month(), time.Day(), time.Hour(),
                       time.Minute(), time.Second(), fraction.count());
}

std::optional<DateTime> FromRoundTripText(const std::string& text) {
    int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0, fraction = 0;
    if (std::sscanf(text.c_str(), "%4d-%2d-%2dT%2d:%2d:%2d.%7dZ", &year, &month, &day, &hour, &minute, &second,
                    &fraction) != 7)
        return std::nullopt;
    // Numbers of the right shape may still make no date, such as month 13; the constructor's
    // exception then becomes an empty result.
    try {
        return DateTime(year, month, day, hour, minute, second, foundation::DateTimeKind::Utc) +
               DateTime::Duration(fraction);
    } catch (const std::out_of_range&) {
        return std::nullopt;
    }
}

}  // namespace services
