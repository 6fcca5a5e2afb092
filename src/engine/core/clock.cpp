#include "engine/core/clock.h"

#include <chrono>
#include <ctime>

namespace engine {

double SystemClock::Monotonic() const {
    timespec now{};
    // Unlike the steady clock, this one counts the time that the device sleeps.
    clock_gettime(CLOCK_BOOTTIME, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

std::int64_t SystemClock::UtcMicroseconds() const {
    using namespace std::chrono;
    return duration_cast<microseconds>(system_clock::now().time_since_epoch()).count();
}

}  // namespace engine
