#pragma once

#include "engine/ui/picture.h"
#include "ui/screens/popups/flights/reward_animation.h"

namespace ui {

// A handful of coins or stars that burst apart, and are then drawn into the destination one after the other.
class SinkingParticlesAnimator final : public RewardAnimation {
public:
    int count = 12;
    float emissionTime = 0.3f;  // from the first to the last
    float particleSize = 84;
    float scatter = 190;  // how far they burst

    void SetTexture(SpriteRef texture) { texture_ = std::move(texture); }
    float Duration() const { return emissionTime + lifeTime; }

private:
    struct Particle {
        Ref<Node> node;
        Vec2 position, burst;
        float birth = 0, age = 0;
    };

    void DoPlay(Vec2 origin, Vec2 destiny) override;
    Particle Emit(Vec2 origin, float birth);
    // False once it has arrived or its life is over.
    bool Steer(Particle& particle, Vec2 destiny, float time);

    SpriteRef texture_;
};

}  // namespace ui
