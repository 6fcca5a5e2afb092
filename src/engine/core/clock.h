#pragma once

#include <cstdint>

namespace engine {

// The device's clocks. Tests drive a HandClock instead.
class SystemClock {
public:
    virtual ~SystemClock() = default;
    // Seconds since some fixed moment; goes on while the device sleeps and never jumps.
    virtual double Monotonic() const;
    // Microseconds since 1970 as the device's settings have them; the user may change it at any time.
    virtual std::int64_t UtcMicroseconds() const;
    // When the device was started, by its own clock: a value that has moved tells that the clock was set.
    std::int64_t BootMilliseconds() const {
        return UtcMicroseconds() / 1000 - static_cast<std::int64_t>(Monotonic() * 1000);
    }
};

class HandClock final : public SystemClock {
public:
    explicit HandClock(std::int64_t utcSeconds = 1'700'000'000) : utc_(utcSeconds * 1'000'000) {}

    double Monotonic() const override { return now_; }
    std::int64_t UtcMicroseconds() const override { return utc_; }

    // Time passes.
    void Advance(double seconds) {
        now_ += seconds;
        utc_ += static_cast<std::int64_t>(seconds * 1e6);
    }
    // The user sets the device's clock.
    void SetUtc(std::int64_t seconds) { utc_ = seconds * 1'000'000; }

private:
    double now_ = 0;
    std::int64_t utc_;
};

}  // namespace engine
