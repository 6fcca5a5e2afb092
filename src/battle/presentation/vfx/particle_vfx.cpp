/*
 * Starts particle systems together and ends their emission late enough for delayed ones to have
 * begun. Start records the longest start delay and the time; Stop works out from them what is left
 * to wait, and OnUpdate ends emission once that has passed. The delayed variant puts a cancellable
 * wait before the same start, and ApplyTransform has to set its length before playing.
 */
#include "battle/presentation/vfx/particle_vfx.h"

#include <algorithm>
#include <cmath>

#include "engine/core/frame_loop.h"
#include "engine/motion/particles.h"

namespace battle {

using engine::FrameLoop;
using engine::Ref;
using engine::WorldParticles;

void ParticleVfx::Start(bool unscaled, float speed) {
    // A stop still pending from the last use would otherwise cut this one short.
    stopTime_.reset();
    maxDelay_ = 0;
    for (const Ref<WorldParticles>& system : AllSystems) {
        if (!system) continue;
        system->SetUnscaled(unscaled);
        system->SetSpeed(speed);
        maxDelay_ = std::max(maxDelay_, system->StartDelay());
        system->Play();
    }
    maxDelay_ += 0.1f;
    startPlayTime_ = FrameLoop::Current().Time();
}

void ParticleVfx::Stop() {
    const FrameLoop& loop = FrameLoop::Current();
    // With a longest start delay of 0.5, maxDelay_ is 0.6; a stop 0.2 seconds after the start
    // leaves 0.4 to wait, one after 0.7 leaves nothing and ends emission at once.
    const double rest = static_cast<double>(maxDelay_) - (loop.Time() - startPlayTime_);
    if (rest > 0)
        stopTime_ = loop.RealTime() + std::ceil(rest * 1000) / 1000;
    else
        StopEmitting();
}

void ParticleVfx::OnUpdate() {
    if (stopTime_ && FrameLoop::Current().RealTime() >= *stopTime_) StopEmitting();
}

// Back in its pool: the next use must not begin with what is left of this one.
void ParticleVfx::OnDisabled() {
    if (stopTime_) StopEmitting();
}

void ParticleVfx::StopEmitting() {
    stopTime_.reset();
    for (const Ref<WorldParticles>& system : AllSystems) {
        if (system) system->Stop();
    }
}

void ParticleVfx::SetRenderLayer(int32_t layer) {
    for (const Ref<WorldParticles>& system : AllSystems) {
        if (system) system->Owner().SetLayer(layer);
    }
}

void DelayedParticleVfx::ApplyTransform(const TransformParams& parameters) {
    // Kept just the first time, so that a second call before Stop doesn't take an earlier delay
    // for the part's own Duration.
    if (!keptDuration_) keptDuration_ = Duration;
    Duration = parameters.Delay;
    Vfx::ApplyTransform(parameters);
}

void DelayedParticleVfx::Play() {
    delay_ = engine::CancellationSource({LifeToken()});
    PlayAfter(static_cast<double>(Duration), {}, delay_.Token()).Forget();
}

void DelayedParticleVfx::PlayTimeScaleIndependent(float timeScale) {
    delay_ = engine::CancellationSource({LifeToken()});
    PlayAfter(static_cast<double>(Duration / timeScale), timeScale, delay_.Token()).Forget();
}

engine::Task<> DelayedParticleVfx::PlayAfter(double seconds, std::optional<float> independent,
                                             engine::CancellationToken token) {
    // Game time would never pass while an ultimate stops it.
    co_await engine::Delay(seconds, token, independent ? engine::TimeKind::Real : engine::TimeKind::Game);
    if (independent)
        ParticleVfx::PlayTimeScaleIndependent(*independent);
    else
        ParticleVfx::Play();
}

void DelayedParticleVfx::Stop() {
    // Cancelled first, so that particles still waiting for their delay don't start after the stop.
    delay_.Cancel();
    ParticleVfx::Stop();
    if (keptDuration_) Duration = *keptDuration_;
    keptDuration_.reset();
}

}  // namespace battle
