#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/scene/ref.h"

namespace engine {
class Host;
}
namespace ui {
class View;
}

// Times the frames of a game, their pictures included, and notes what it costs whenever a screen or a tab comes up.
class OpeningMeter {
public:
    struct Opening {
        std::string View;
        double Milliseconds;
        // Up to the hub's first appearance. Such frames also set the game up and log in; ../app has their limit.
        bool IsPartOfStart;
    };

    explicit OpeningMeter(engine::Host& host);

    // For a screen that is pushed from outside, between two frames.
    bool CountsBetweenFrames = false;
    std::vector<Opening> Openings;
    // The last frame's.
    double Milliseconds() const { return frames_.back(); }
    bool HasAllocated() const { return hasAllocated_; }

private:
    void BeginFrame();
    void EndFrame();

    engine::Host& host_;
    engine::Subscription begin_, end_;
    double began_ = 0;
    std::int64_t allocations_ = 0;
    bool hasAllocated_ = false;
    // An opening has three: that of the press, the one in which the view is made, and its first on the screen.
    std::array<double, 3> frames_{};
    std::vector<engine::Ref<ui::View>> shown_;
    engine::Ref<ui::View> hub_;
};
