#include "foundation/time/safe_clock.h"

#include <cmath>

#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"

namespace foundation {
namespace {

const engine::SystemClock* DefaultClock() {
    static const engine::SystemClock device;
    return engine::FrameLoop::Exists() ? &engine::FrameLoop::Current().Clock() : &device;
}

}  // namespace

SafeClock::SafeClock(const engine::SystemClock* device)
    : device_(device ? device : DefaultClock()),
      ahead_(std::make_shared<std::int64_t>(device_->UtcMicroseconds() / 1'000'000 - DeviceSeconds())) {}

void SafeClock::SetServerTimestamp(std::int64_t serverTimestamp) {
    *ahead_ = serverTimestamp - DeviceSeconds();
}

// Those that have passed, whatever the player or the network sets the device's clock to.
std::int64_t SafeClock::DeviceSeconds() const {
    return std::llround(device_->Monotonic() * 1e6) / 1'000'000;
}

}  // namespace foundation
