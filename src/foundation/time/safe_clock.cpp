#include "foundation/time/safe_clock.h"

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
    : device_(device ? device : DefaultClock()), ahead_(std::make_shared<std::int64_t>(0)) {}

void SafeClock::SetServerTimestamp(std::int64_t serverTimestamp) {
    *ahead_ = serverTimestamp - DeviceSeconds();
}

std::int64_t SafeClock::DeviceSeconds() const {
    return device_->UtcMicroseconds() / 1'000'000;
}

}  // namespace foundation
