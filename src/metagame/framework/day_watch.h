#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "foundation/time/alarm.h"

namespace metagame {

class MetagameProvider;

// Knows when the server's day has turned.
class DayWatch {
public:
    // Calls back a moment after each midnight that comes while the player is logged in.
    DayWatch(const MetagameProvider& provider, std::function<void()> dayTurned);

    // After each log-in: whether the day has turned while the player was away. Watches from then on.
    bool LookAgain();
    void Stop() { alarm_.Stop(); }

private:
    const MetagameProvider& provider_;
    std::function<void()> dayTurned_;
    std::optional<std::int64_t> today_;  // its midnight; nothing before the first log-in
    foundation::Alarm alarm_;
};

}  // namespace metagame
