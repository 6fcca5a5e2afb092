/*
 * Gives a whole list of particle effects the same start colour in one call, passing over entries
 * whose effect is gone or unset.
 */
#pragma once

#include <vector>

#include "engine/motion/particles.h"

namespace battle {

/// Colours several particle effects at once.
class VisualColorParticle final : public engine::Component {
public:
    std::vector<engine::Ref<engine::WorldParticles>> Particles;

    void SetColor(engine::Color color) {
        for (const engine::Ref<engine::WorldParticles>& particles : Particles) {
            if (particles) particles->SetStartColor(color);
        }
    }
};

}  // namespace battle
