#pragma once

#include <cstdint>
#include <functional>
#include <utility>

#include "engine/core/cancellation.h"
#include "foundation/time/safe_clock.h"

namespace foundation {

// Calls back once when the game's clock has reached a moment, in a later frame than the one in which it was set.
// Setting it anew, and dropping it, ends the wait.
class Alarm {
public:
    explicit Alarm(SafeClock clock) : clock_(std::move(clock)) {}

    void Set(std::int64_t time, std::function<void()> action);
    void Stop() { wait_ = {}; }

private:
    SafeClock clock_;
    engine::CancellationSource wait_;
};

}  // namespace foundation
