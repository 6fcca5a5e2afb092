#pragma once

#include <cmath>
#include <optional>
#include <vector>

#include "engine/core/clock.h"
#include "engine/core/event.h"

namespace services {

// Where the time of the last frame went, in seconds; not-a-number until it is known.
struct FrameIntervals {
    double Update = NAN;     // game logic and layout
    double Render = NAN;     // drawing, and showing the picture
    double Other = NAN;      // actions that other threads have posted
    double TotalCPU = NAN;   // these three
    double Roundtrip = NAN;  // and the rest until the next frame
};

// Times the segments of the current loop's frames. It has to be made after the host, whose work in a phase then comes
// before the timer's look at the clock.
class SegmentedFrameTimer {
public:
    explicit SegmentedFrameTimer(const engine::SystemClock& clock);

    const FrameIntervals& Last() const { return last_; }

private:
    void BeginFrame(double now);

    FrameIntervals last_;
    std::optional<double> frameBegin_;
    double updateBegin_ = 0, renderBegin_ = 0, renderEnd_ = 0;
    std::vector<engine::Subscription> hooks_;
};

}  // namespace services
