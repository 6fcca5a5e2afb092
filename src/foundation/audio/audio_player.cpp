/*
 * Ties sounds to what happens on a node: one component loads banks and turns clip events into
 * audio events, the other watches a particle effect frame by frame. Both reach the sound through
 * AudioManager::Instance() and stay silent while it is null.
 */
#include "foundation/audio/audio_player.h"

#include <cmath>

#include "engine/motion/animator.h"
#include "engine/motion/particle_effect.h"
#include "engine/motion/timeline.h"
#include "engine/scene/node.h"
#include "foundation/audio/audio_manager.h"

namespace foundation {

void AudioPlayer::OnCreated() {
    if (AutoLoad) Load().Forget();
    if (auto* timeline = Owner().Get<engine::Timeline>()) signals_.push_back(timeline->Raised.Subscribe(&Signal));
    if (auto* animator = Owner().Get<engine::Animator>()) signals_.push_back(animator->Raised.Subscribe(&Signal));
}

void AudioPlayer::OnDestroyed() {
    // AutoLoad must not change after creation, or loads and unloads no longer pair up.
    if (AutoLoad) UnLoad();
}

void AudioPlayer::Signal(const engine::ClipEvent& event) {
    // A clip event with another name gives id 0, which TriggerSoundEvent ignores.
    if (AudioManager* manager = AudioManager::Instance()) manager->TriggerSoundEvent(EVENTS::FromName(event.name));
}

engine::Task<> AudioPlayer::Load() {
    std::vector<engine::Task<>> loads;
    if (AudioManager* manager = AudioManager::Instance()) {
        for (const std::string& bank : Banks) loads.push_back(manager->LoadBank(bank));
    }
    return engine::WhenAll(std::move(loads));
}

void AudioPlayer::UnLoad() {
    AudioManager* manager = AudioManager::Instance();
    if (!manager) return;
    for (const std::string& bank : Banks) manager->UnloadBank(bank);
}

void ParticleLifetimeAudioPlayer::OnUpdate() {
    const auto* effect = Owner().Get<engine::ParticleEffect>();
    const float duration = effect ? effect->Duration() : 0;
    // Also covers a missing effect, whose duration counts as 0, before effect is used below.
    if (duration <= 0) return;
    // With a duration of 2 and PlayOnTime 0.5, 2.9 seconds leave 0.9, below 1; 3.1 leave 1.1 and
    // play the sound. The remainder stays below the duration, so a PlayOnTime of 1 is never
    // reached.
    const bool reached = std::fmod(effect->Elapsed(), duration) >= PlayOnTime * duration;
    AudioManager* manager = AudioManager::Instance();
    if (reached && !triggered_ && manager) manager->TriggerSoundEvent(AudioEvent.Value);
    triggered_ = reached;
}

}  // namespace foundation
