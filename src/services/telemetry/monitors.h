#pragma once

#include <array>
#include <cmath>
#include <cstdint>

#include "engine/core/event.h"
#include "engine/device/device_info.h"

// Readings that cost too much for every frame. Each monitor keeps its last; times are seconds since the start.
namespace services {

// Says when it is time again: at first, then after the interval, but never within five seconds.
class PollTimer {
public:
    explicit PollTimer(float interval);
    bool IsDue(double now);

private:
    double interval_, next_ = 0;
};

// In bytes.
class NativeMemoryMonitor {
public:
    explicit NativeMemoryMonitor(float sampleInterval) : timer_(sampleInterval) {}
    void Update(double now);

    float LatestReading = 0;  // of the whole process, resident and swapped out
    float Allocated = NAN;    // in use, of what the allocator has
    float Reserved = NAN;     // all that it has
    float Heap = NAN;         // in use by small objects

private:
    PollTimer timer_;
};

enum class MemoryEventType { Low, Moderate, Critical, Background };

// Power and memory pressure. What the system doesn't tell stays not-a-number.
class DeviceMonitor {
public:
    explicit DeviceMonitor(float sampleInterval);
    void Update(double now);

    float GetMemoryEventCount(MemoryEventType type) const { return memoryEvents_[static_cast<std::size_t>(type)]; }

    engine::Battery Battery;
    float BatteryTemperature = NAN;  // degrees Celsius
    float ThermalStatus = NAN;       // the step at which the system throttles the processor
    float LowPowerMode = NAN;        // 1 or 0

private:
    PollTimer timer_;
    std::array<float, 4> memoryEvents_{};
    bool paused_ = false;
    engine::Subscription lowMemory_, pause_;
};

// The share of frames that took longer than a threshold.
class SlowSessionMonitor {
public:
    explicit SlowSessionMonitor(float thresholdMilliseconds) : threshold_(thresholdMilliseconds) {}
    void Update(double roundtripSeconds, int targetFrameRate);
    // Not-a-number before the first frame.
    float GetSlowSessionPercentile() const { return static_cast<float>(slowFrames_) / static_cast<float>(frames_); }

private:
    double threshold_;
    std::int32_t frames_ = 0, slowFrames_ = 0;
};

}  // namespace services
