#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "foundation/time/alarm.h"

namespace metagame {

// Waits for the first of several moments and then a few seconds more, so that not every player asks the server at once.
class RefreshWait {
public:
    // Whether the action comes in the very second of the moment or in the one after it.
    enum class Fires { At, After };

    RefreshWait(const foundation::SafeClock& clock, Fires fires) : clock_(clock), alarm_(clock), fires_(fires) {}

    // Forgets all moments and ends the wait.
    void Reset();
    void Add(std::int64_t unixTime);
    // Calls back once, if there is any moment.
    void Run(std::function<void()> action);

private:
    const foundation::SafeClock& clock_;
    foundation::Alarm alarm_;
    Fires fires_;
    std::optional<std::int64_t> refreshAt_;
};

}  // namespace metagame
