/*
 * Plays and stops effect parts driven by an animator or a timeline. An animator is switched
 * between two named states, and its independent timescale is begun or ended before the switch; a
 * timeline is given its clock and speed before it plays. Without an animator or timeline, a call
 * does nothing.
 */
#include "battle/presentation/vfx/clip_vfx.h"

#include "battle/presentation/match/time_manager.h"
#include "engine/motion/animator.h"
#include "engine/motion/timeline.h"

namespace battle {

void AnimatorVfx::Play() {
    if (!Animator) return;
    // An earlier independent play may not have been stopped, and its speed must not carry over.
    TimeExtensions::EndIndependentTimescale(*Animator);
    Animator->Play(PlayStateName);
}

void AnimatorVfx::PlayTimeScaleIndependent(float timeScale) {
    if (!Animator) return;
    TimeExtensions::BeginIndependentTimescale(*Animator, timeScale);
    Animator->Play(PlayStateName);
}

void AnimatorVfx::Stop() {
    if (!Animator) return;
    TimeExtensions::EndIndependentTimescale(*Animator);
    Animator->Play(StopStateName);
}

void AnimatorVfx::SetRenderLayer(int32_t layer) {
    if (Animator) SetLayerBelow(Animator->Owner(), layer);
}

void TimelineVfx::Start(bool unscaled, float speed) {
    if (!Director) return;
    Director->SetUnscaled(unscaled);
    Director->SetSpeed(speed);
    Director->Play();
}

void TimelineVfx::Stop() {
    if (Director) Director->Stop();
}

void TimelineVfx::SetRenderLayer(int32_t layer) {
    if (Director) SetLayerBelow(Director->Owner(), layer);
}

}  // namespace battle
