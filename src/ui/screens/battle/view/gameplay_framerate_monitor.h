#pragma once

#include <cmath>
#include <cstdint>

namespace ui {

// The mean frame rate of one battle.
class GameplayFramerateMonitor {
public:
    void Run() { *this = {}, isRunning_ = true; }
    // Frames under a millisecond don't count.
    void AddFrame(double seconds) {
        const auto milliseconds = static_cast<std::int64_t>(std::nearbyint(seconds * 1000));
        if (!isRunning_ || milliseconds < 1) return;
        ratesSum_ += 1000 / milliseconds;
        ++frames_;
    }
    // -1 when no frame was counted.
    int Stop() {
        isRunning_ = false;
        return frames_ < 1 ? -1 : static_cast<int>(ratesSum_ / frames_);
    }

private:
    std::int64_t ratesSum_ = 0, frames_ = 0;
    bool isRunning_ = false;
};

}  // namespace ui
