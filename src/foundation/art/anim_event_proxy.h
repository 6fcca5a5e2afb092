#pragma once

#include <cstdint>
#include <map>

#include "engine/core/event.h"
#include "engine/scene/component.h"

namespace foundation {

// Gives the numbers that an animation raises to whoever waits for them:
//     proxy.On(2).Subscribe([] { … });
class AnimEventProxy final : public engine::Component {
public:
    engine::Event<>& On(std::int32_t type) { return events_[type]; }
    // Called by the animation.
    void AnimEvent(std::int32_t type) {
        if (const auto event = events_.find(type); event != events_.end()) event->second.Raise();
    }

private:
    std::map<std::int32_t, engine::Event<>> events_;
};

}  // namespace foundation
