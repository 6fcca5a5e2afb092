#pragma once

#include <chrono>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace foundation {

inline constexpr std::int64_t SecondsPerDay = 86'400;

enum class DateTimeKind { Unspecified, Utc, Local };

// A reading of calendar and clock, from 0001-01-01 to 9999-12-31, in steps of 100 ns. The default is the zero date,
// which stands for "never". Comparing and subtracting look at the readings alone, whatever their kinds.
class DateTime {
public:
    using Duration = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;

    constexpr DateTime() = default;
    // Throws std::out_of_range for a date that the calendar doesn't have.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
             DateTimeKind kind = DateTimeKind::Unspecified);

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const;
    int Minute() const;
    int Second() const;
    // Sunday 0 to Saturday 6.
    int DayOfWeek() const;
    DateTimeKind Kind() const { return kind_; }
    // The same calendar date at 00:00:00, of unspecified kind.
    DateTime Midnight() const;
    bool IsZero() const { return sinceZero_ == Duration::zero(); }

    // Throws std::out_of_range beyond the calendar's ends.
    DateTime operator+(Duration duration) const;
    DateTime operator-(Duration duration) const { return *this + -duration; }
    friend Duration operator-(const DateTime& a, const DateTime& b) { return a.sinceZero_ - b.sinceZero_; }
    friend bool operator==(const DateTime& a, const DateTime& b) { return a.sinceZero_ == b.sinceZero_; }
    friend std::strong_ordering operator<=>(const DateTime& a, const DateTime& b) {
        return a.sinceZero_.count() <=> b.sinceZero_.count();
    }

    // "12/31/2026 23:59:59": how dates are stored, whatever the language. Seconds are the smallest unit.
    std::string ToInvariantText() const;
    static std::optional<DateTime> FromInvariantText(std::string_view text);

private:
    Duration sinceZero_{};
    DateTimeKind kind_ = DateTimeKind::Unspecified;
};

// Seconds since 1970-01-01 00:00:00, cut toward that moment; the date counts by its reading, as if it were UTC.
std::int64_t ToEpoch(const DateTime& date);
// Of kind UTC. Throws std::out_of_range for a moment outside the years 1 to 9999.
DateTime FromEpoch(std::int64_t timestamp);

}  // namespace foundation
