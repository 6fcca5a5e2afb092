/*
 * Stamps the clock at fixed points of each frame and, when the next one begins, turns the stamps
 * into the intervals of the frame that has just ended.
 */
#include "services/telemetry/segmented_frame_timer.h"

#include "engine/core/frame_loop.h"
#include "engine/render/window.h"

namespace services {

SegmentedFrameTimer::SegmentedFrameTimer(const engine::SystemClock& clock) {
    using engine::Phase;
    engine::FrameLoop& loop = engine::FrameLoop::Current();
    // The handlers keep references to the clock and to this object's fields, so the clock has to
    // outlive them and the timer must stay where it is.
    const auto stamp = [&](engine::Event<>& moment, double& time) {
        hooks_.push_back(moment.Subscribe([&time, &clock] { time = clock.Monotonic(); }));
    };
    hooks_.push_back(loop.On(Phase::Begin).Subscribe([this, &clock] { BeginFrame(clock.Monotonic()); }));
    stamp(loop.On(Phase::EarlyUpdate), updateBegin_);
    stamp(loop.On(Phase::Layout), renderBegin_);
    // Stamped twice in a shown frame, and the later stamp counts; a frame that isn't shown keeps
    // this one.
    stamp(loop.On(Phase::EndOfFrame), renderEnd_);
    // Most of the drawing happens only now, for frames that are shown.
    stamp(engine::Window::Presented(), renderEnd_);
}

void SegmentedFrameTimer::BeginFrame(double now) {
    // The first call has no frame behind it and only notes the start.
    if (frameBegin_) {
        last_ = {.Update = renderBegin_ - updateBegin_,
                 .Render = renderEnd_ - renderBegin_,
                 .Other = updateBegin_ - *frameBegin_,
                 .TotalCPU = renderEnd_ - *frameBegin_,
                 .Roundtrip = now - *frameBegin_};
    }
    frameBegin_ = now;
}

}  // namespace services
