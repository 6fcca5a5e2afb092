/*
 * Does calendar arithmetic on a single count of 100 ns ticks since 0001-01-01. Year, month, day
 * and weekday come from the whole days in that count, the time of day from what is left. The
 * constructor and operator+ keep the count within the years 1 to 9999, and the other functions
 * rely on that. Text and epoch seconds are converted through the same constructor and operator, so
 * they obey the same limits.
 */
#include "foundation/time/date_time.h"

#include <cstdio>
#include <stdexcept>

#include "foundation/util/composite_format.h"

namespace foundation {
namespace {

using std::chrono::days;
using std::chrono::sys_days;

constexpr std::int64_t TicksPerSecond = 10'000'000;
constexpr sys_days ZeroDay{std::chrono::year{1} / 1 / 1};
// The zero day lies 719162 days before 1970, a negative count, hence the minus: 62135596800
// seconds from the zero date to 1970.
constexpr std::int64_t EpochSeconds = -ZeroDay.time_since_epoch().count() * SecondsPerDay;
// The first second past the range, counted from the zero date: 3652059 days, or 315537897600
// seconds.
constexpr std::int64_t EndSeconds = (sys_days{std::chrono::year{10000} / 1 / 1} - ZeroDay).count() * SecondsPerDay;

std::chrono::year_month_day CalendarDay(DateTime::Duration sinceZero) {
    return ZeroDay + std::chrono::floor<days>(sinceZero);
}

// The count is never negative, so the remainder isn't either. One day and one hour are 90000
// seconds, which leaves 3600. Fractions of a second are dropped.
std::int64_t SecondOfDay(DateTime::Duration sinceZero) {
    return sinceZero.count() / TicksPerSecond % SecondsPerDay;
}

}  // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, DateTimeKind kind) : kind_(kind) {
    const auto date = std::chrono::year{year} / month / day;
    // std::chrono::year holds years beyond 1 to 9999, so the range is checked apart from ok(),
    // which refuses days such as February 30. A leap second, 60, is refused as well.
    if (year < 1 || year > 9999 || !date.ok() || hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 ||
        second > 59) {
        throw std::out_of_range("no such date and time");
    }
    sinceZero_ = sys_days{date} - ZeroDay + std::chrono::hours{hour} + std::chrono::minutes{minute} +
                 std::chrono::seconds{second};
}

int DateTime::Year() const {
    return static_cast<int>(CalendarDay(sinceZero_).year());
}
int DateTime::Month() const {
    return static_cast<int>(static_cast<unsigned>(CalendarDay(sinceZero_).month()));
}
int DateTime::Day() const {
    return static_cast<int>(static_cast<unsigned>(CalendarDay(sinceZero_).day()));
}
int DateTime::Hour() const {
    return static_cast<int>(SecondOfDay(sinceZero_) / 3600);
}
int DateTime::Minute() const {
    // At 01:02:05 the day has 3725 seconds: 62 full minutes, of which 2 are past the hour.
    return static_cast<int>(SecondOfDay(sinceZero_) / 60 % 60);
}
int DateTime::Second() const {
    return static_cast<int>(SecondOfDay(sinceZero_) % 60);
}

int DateTime::DayOfWeek() const {
    // The weekday is worked out from the day count; the zero date gives Monday, 1.
    const std::chrono::weekday day = sys_days{ZeroDay + std::chrono::floor<days>(sinceZero_)};
    return static_cast<int>(day.c_encoding());
}

DateTime DateTime::Midnight() const {
    // Starts from a default date and not from a copy, which is what leaves the kind unspecified.
    DateTime midnight;
    midnight.sinceZero_ = std::chrono::floor<days>(sinceZero_);
    return midnight;
}

DateTime DateTime::operator+(Duration duration) const {
    constexpr std::int64_t end = EndSeconds * TicksPerSecond;
    // Compares with the room left on either side before adding, so the sum can't overflow.
    // operator- comes through here with the duration negated.
    if (duration.count() < -sinceZero_.count() || duration.count() >= end - sinceZero_.count()) {
        throw std::out_of_range("date outside the years 1 to 9999");
    }
    // A copy, so that the sum keeps the kind.
    DateTime sum = *this;
    sum.sinceZero_ += duration;
    return sum;
}

std::string DateTime::ToInvariantText() const {
    return FormatText("{0:D2}/{1:D2}/{2:D4} {3:D2}:{4:D2}:{5:D2}", Month(), Day(), Year(), Hour(), Minute(), Second());
}

std::optional<DateTime> DateTime::FromInvariantText(std::string_view text) {
    int month = 0, day = 0, year = 0, hour = 0, minute = 0, second = 0, read = 0;
    // sscanf needs a terminating zero, which a string_view doesn't promise.
    const std::string copy(text);
    // %n stores how many characters were read and isn't counted in the 6. Comparing it with the
    // size refuses trailing text, as in "12/31/2026 23:59:59 x".
    if (std::sscanf(copy.c_str(), "%2d/%2d/%4d %2d:%2d:%2d%n", &month, &day, &year, &hour, &minute, &second, &read) !=
            6 ||
        read != static_cast<int>(copy.size())) {
        return std::nullopt;
    }
    // "02/30/2026 00:00:00" has the right form but no such day; the constructor throws, and the
    // caller gets nullopt.
    try {
        return DateTime(year, month, day, hour, minute, second);
    } catch (const std::out_of_range&) {
        return std::nullopt;
    }
}

std::int64_t ToEpoch(const DateTime& date) {
    // Integer division cuts toward zero: half a second before 1970 is -5000000 ticks and gives 0.
    return (date - DateTime(1970, 1, 1)).count() / TicksPerSecond;
}

DateTime FromEpoch(std::int64_t timestamp) {
    // Checked in seconds, before the conversion to ticks could overflow. The lowest timestamp
    // accepted, -62135596800, is the zero date.
    if (timestamp < -EpochSeconds || timestamp >= EndSeconds - EpochSeconds) {
        throw std::out_of_range("timestamp outside the years 1 to 9999");
    }
    return DateTime(1970, 1, 1, 0, 0, 0, DateTimeKind::Utc) + std::chrono::seconds{timestamp};
}

}  // namespace foundation
