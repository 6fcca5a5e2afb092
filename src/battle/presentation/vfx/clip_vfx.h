/*
 * Two effect parts that hand their playback to the engine, one to an animator's states and one to
 * a timeline; an unset reference makes their calls do nothing.
 */
#pragma once

#include <string>

#include "battle/presentation/vfx/vfx.h"

namespace engine {
class Animator;
class Timeline;
}  // namespace engine

namespace battle {

/// Plays a state of an animator.
class AnimatorVfx final : public Vfx {
public:
    engine::Ref<engine::Animator> Animator;
    std::string PlayStateName = "Play";
    std::string StopStateName = "None";

    void Play() override;
    void PlayTimeScaleIndependent(float timeScale) override;
    void Stop() override;
    void SetRenderLayer(int32_t layer) override;
};

/// Plays a timeline.
class TimelineVfx final : public Vfx {
public:
    engine::Ref<engine::Timeline> Director;

    void Play() override { Start(false, 1); }
    void PlayTimeScaleIndependent(float timeScale) override { Start(true, timeScale); }
    void Stop() override;
    void SetRenderLayer(int32_t layer) override;
    // Empty, so a timeline part passes over its TransformElements, where AnimatorVfx keeps the
    // shaping it inherits from Vfx.
    void ApplyTransform(const TransformParams&) override {}

private:
    void Start(bool unscaled, float speed);
};

}  // namespace battle
