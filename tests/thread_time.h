#pragma once

#include <chrono>
#include <ctime>

namespace testing {

// The processor time that this thread has had. Limits on it hold however busy the machine is.
inline std::chrono::nanoseconds ThreadTime() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
}

}  // namespace testing
