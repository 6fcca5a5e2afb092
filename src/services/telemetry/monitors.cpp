/*
 * Polls the system for memory, power and heat, and counts slow frames. The two polling monitors
 * are called with the current time and return at once until their timer is due; pauses and memory
 * warnings reach the device monitor by event in between.
 */
#include "services/telemetry/monitors.h"

#include <malloc.h>

#include <algorithm>

#include "engine/device/device.h"
#include "engine/device/system_file.h"

namespace services {
namespace {

constexpr float ShortestPollInterval = 5;

float SystemValue(const char* file) {
    const auto value = engine::SystemFile(file).Number();
    return value ? static_cast<float>(*value) : NAN;
}

}  // namespace

PollTimer::PollTimer(float interval) : interval_(std::max(interval, ShortestPollInterval)) {}

bool PollTimer::IsDue(double now) {
    // next_ starts at 0, so the first reading comes with the first time above zero.
    if (now <= next_) return false;
    next_ = now + interval_;
    return true;
}

void NativeMemoryMonitor::Update(double now) {
    if (!timer_.IsDue(now)) return;
    const std::int64_t kilobytes = engine::ProcessMemoryKb();
    LatestReading = kilobytes > 0 ? static_cast<float>(kilobytes * 1024) : NAN;
    // The allocator maps large blocks outside its arena and counts them in hblkhd alone, so both
    // sums below add them.
    const auto allocator = mallinfo2();
    Heap = static_cast<float>(allocator.uordblks);
    Allocated = static_cast<float>(allocator.uordblks + allocator.hblkhd);
    Reserved = static_cast<float>(allocator.arena + allocator.hblkhd);
}

DeviceMonitor::DeviceMonitor(float sampleInterval) : timer_(sampleInterval) {
    engine::Platform& platform = engine::Device::Current().Platform();
    pause_ = platform.Paused.Subscribe([this](bool paused) { paused_ = paused; });
    // The platform warns only when it is about to close apps, so the two milder kinds stay 0.
    lowMemory_ = platform.LowMemory.Subscribe([this] {
        // The same warning counts as Background while the app is paused and as Critical otherwise.
        ++memoryEvents_[static_cast<std::size_t>(paused_ ? MemoryEventType::Background : MemoryEventType::Critical)];
    });
}

void DeviceMonitor::Update(double now) {
    if (!timer_.IsDue(now)) return;
    Battery = engine::DetectBattery();
    // The file gives tenths of a degree: 312 is 31.2. A missing value stays not-a-number through
    // the division.
    BatteryTemperature = SystemValue("/sys/class/power_supply/BAT0/temp") / 10;
    ThermalStatus = SystemValue("/sys/class/thermal/cooling_device0/cur_state");
    const engine::SystemFile profile("/sys/firmware/acpi/platform_profile");
    // When the profile can't be read, the last known mode is kept.
    if (!profile.Text().empty()) LowPowerMode = profile.FirstLine() == "low-power" ? 1 : 0;
}

void SlowSessionMonitor::Update(double roundtripSeconds, int targetFrameRate) {
    // The round trip is not-a-number until a whole frame has been timed; such a call doesn't count
    // as a frame.
    if (!std::isfinite(roundtripSeconds)) return;
    ++frames_;
    // Half of all frames come a moment late; a slow one misses its turn.
    const double missed = targetFrameRate > 0 ? 1.5 * 1000 / targetFrameRate : 0;
    // The larger limit wins: at 60 frames a second missed is 25 ms, so a threshold of 20 has no
    // effect. Without a target rate the threshold alone decides.
    if (roundtripSeconds * 1000 > std::max<double>(threshold_, missed)) ++slowFrames_;
}

}  // namespace services
