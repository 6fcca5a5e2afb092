#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/frame_loop.h"
#include "engine/motion/particle_system.h"

namespace engine {

// An effect as it plays: the particle systems of its emitters. The base of the components that show one.
class ParticleEffect {
public:
    // The key of a file of assets/effects. A missing or broken one is logged and shows nothing.
    void SetEffectKey(const std::string& key);
    void SetEffect(std::shared_ptr<const EffectDesign> design);
    // Null when it shows nothing.
    const std::shared_ptr<const EffectDesign>& Effect() const { return design_; }

    // From the beginning; particles that are still there go on.
    void Play();
    // Gives off no more; those that are there live on.
    void Stop();
    void Clear();
    // Something is to be seen or still to come.
    bool IsPlaying() const;

    // Seconds: the longest emitter's, without its delay; the longest delay; since the beginning.
    float Duration() const;
    float StartDelay() const;
    float Elapsed() const;

    float Speed() const { return speed_; }
    void SetSpeed(float speed) { speed_ = speed; }
    void SetUnscaled(bool unscaled) { clock_ = unscaled ? TimeKind::Real : TimeKind::Game; }
    // Multiplies the colours of particles from now on.
    void SetStartColor(Color color);
    // What flies, in place of the design's own pictures; null: those again with the next effect that is set.
    void SetSprite(SpriteRef picture);
    void SetPlayOnEnable(bool play) { playOnEnable_ = play; }

    std::vector<std::unique_ptr<ParticleSystem>>& Systems() { return systems_; }

protected:
    ~ParticleEffect() = default;

    // Moves everything on by the frame's time. False: there is nothing to be seen, neither before nor now.
    bool Advance(const Transform& place);
    bool PlaysOnEnable() const { return playOnEnable_; }

private:
    std::shared_ptr<const EffectDesign> design_;
    std::vector<std::unique_ptr<ParticleSystem>> systems_;
    SpriteRef picture_;
    float speed_ = 1;
    TimeKind clock_ = TimeKind::Game;
    bool playOnEnable_ = false;
};

}  // namespace engine
