#pragma once

#include <vector>

#include "engine/scene/node.h"
#include "engine/scene/ref.h"

namespace foundation {

// Gives particle effects other times than their design has: how long the effect gives off particles, and how long each
// of them lives. In seconds.
class DurationController final : public engine::Component {
public:
    float NewLifetime = 1;
    float NewDuration = 1;
    // The nodes with the effects that either time is for.
    std::vector<engine::Ref<engine::Node>> LifetimeParticles, DurationParticles;

    // Ends what plays, to be played anew with these times.
    void SetDuration(float duration, float lifetime);

    void OnCreated() override;
};

}  // namespace foundation
