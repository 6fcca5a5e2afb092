#pragma once

#include <optional>

#include "battle/presentation/vfx/vfx.h"
#include "engine/core/cancellation.h"
#include "engine/core/task.h"

namespace engine {
class WorldParticles;
}

namespace battle {

/// Particles of one node and of those below it.
class ParticleVfx : public Vfx {
public:
    engine::Ref<engine::WorldParticles> Particle;
    /// The particles with all that lie below them.
    std::vector<engine::Ref<engine::WorldParticles>> AllSystems;

    void Play() override { Start(false, 1); }
    void PlayTimeScaleIndependent(float timeScale) override { Start(true, timeScale); }
    /// What has not begun yet still gets its turn; live particles finish on their own.
    void Stop() override;
    void SetRenderLayer(int32_t layer) override;

    void OnUpdate() override;
    void OnDisabled() override;

private:
    void Start(bool unscaled, float speed);
    void StopEmitting();

    float maxDelay_ = 0;
    double startPlayTime_ = 0;
    /// In real time: when the stop that was asked for takes effect.
    std::optional<double> stopTime_;
};

/// Particles that begin after a delay, which comes with the effect's parameters.
class DelayedParticleVfx final : public ParticleVfx {
public:
    float Duration = 0;

    void ApplyTransform(const TransformParams& parameters) override;
    void Play() override;
    void PlayTimeScaleIndependent(float timeScale) override;
    void Stop() override;

private:
    engine::Task<> PlayAfter(double seconds, std::optional<float> independent, engine::CancellationToken token);

    std::optional<float> keptDuration_;
    engine::CancellationSource delay_;
};

}  // namespace battle
