#pragma once

#include <cstdint>
#include <memory>

#include "foundation/time/date_time.h"

namespace engine {
class SystemClock;
}

namespace foundation {

// The game's clock of record, in seconds since 1970: the server's time at the last log-in plus what the device's clock
// has counted since. Every rule of the game that depends on time reads it, so that setting the device's clock wins
// nothing. The game's days are UTC days. A copy is the same clock: a log-in sets all of them.
class SafeClock {
public:
    // Without a clock it follows the one that drives the frames, or the device's own where there are no frames.
    explicit SafeClock(const engine::SystemClock* device = nullptr);

    void SetServerTimestamp(std::int64_t serverTimestamp);

    std::int64_t Now() const { return DeviceSeconds() + *ahead_; }
    DateTime GetDateTime() const { return FromEpoch(Now()); }
    static DateTime GetDateTime(std::int64_t timestamp) { return FromEpoch(timestamp); }

    // 00:00 of the day that holds the moment; for the forms without an argument, of today.
    static DateTime MidnightDateTime(const DateTime& time) { return time.Midnight(); }
    DateTime SameDayMidnightDateTime() const { return GetDateTime().Midnight(); }
    static std::int64_t Midnight(std::int64_t timestamp) { return ToEpoch(FromEpoch(timestamp).Midnight()); }
    std::int64_t SameDayMidnight() const { return Midnight(Now()); }
    bool IsToday(std::int64_t timestamp) const {
        return timestamp >= SameDayMidnight() && timestamp < SameDayMidnight() + SecondsPerDay;
    }

    // Sunday 1 to Saturday 7.
    static std::int32_t GetDayOfWeek(std::int64_t timestamp) { return FromEpoch(timestamp).DayOfWeek() + 1; }
    std::int32_t GetSameDayOfWeek() const { return GetDayOfWeek(Now()); }

private:
    std::int64_t DeviceSeconds() const;

    const engine::SystemClock* device_;
    std::shared_ptr<std::int64_t> ahead_;  // of the device's clock, in seconds
};

}  // namespace foundation
