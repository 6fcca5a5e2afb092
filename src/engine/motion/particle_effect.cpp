/*
 * Plays a design through one particle system for each of its emitters and passes calls on to all
 * of them. SetEffect replaces the systems, so playing and the start colour have to be set again
 * after it, while speed, clock and picture are kept here and carry over. The component calls
 * Advance to move everything on; without systems nothing plays and the times are 0.
 */
#include "engine/motion/particle_effect.h"

#include <algorithm>

#include "engine/core/log.h"

namespace engine {

void ParticleEffect::SetEffectKey(const std::string& key) {
    try {
        SetEffect(key.empty() ? nullptr : Assets::Current().Get<EffectDesign>(key));
    } catch (const std::exception& error) {
        // A key that fails to load is caught here, so it empties the effect instead of stopping
        // the caller.
        LogError("{}", error.what());
        SetEffect(nullptr);
    }
}

void ParticleEffect::SetEffect(std::shared_ptr<const EffectDesign> design) {
    systems_.clear();
    design_ = std::move(design);
    if (!design_) return;
    for (const EmitterDesign& emitter : design_->emitters) {
        systems_.push_back(std::make_unique<ParticleSystem>(emitter));
    }
    // The new systems don't know the picture that was set earlier.
    SetSprite(picture_);
}

void ParticleEffect::SetSprite(SpriteRef picture) {
    picture_ = std::move(picture);
    if (!picture_) return;
    for (const auto& system : systems_) system->SetPicture(picture_);
}

void ParticleEffect::Play() {
    for (const auto& system : systems_) system->Play();
}

void ParticleEffect::Stop() {
    for (const auto& system : systems_) system->StopEmitting();
}

void ParticleEffect::Clear() {
    for (const auto& system : systems_) system->Clear();
}

bool ParticleEffect::IsPlaying() const {
    return std::any_of(systems_.begin(), systems_.end(), [](const auto& system) { return system->IsPlaying(); });
}

float ParticleEffect::Duration() const {
    float longest = 0;
    for (const auto& system : systems_) longest = std::max(longest, system->Design().duration);
    return longest;
}

float ParticleEffect::StartDelay() const {
    float longest = 0;
    for (const auto& system : systems_) longest = std::max(longest, system->Design().delay);
    return longest;
}

float ParticleEffect::Elapsed() const {
    float longest = 0;
    for (const auto& system : systems_) longest = std::max(longest, system->Elapsed());
    return longest;
}

void ParticleEffect::SetStartColor(Color color) {
    for (const auto& system : systems_) system->SetColor(color);
}

bool ParticleEffect::Advance(const Transform& place) {
    // Asked before the move, so the step in which the last particle dies still gives true and the
    // caller can show that it is gone.
    if (!IsPlaying()) return false;
    const float seconds = FrameLoop::Current().Delta(clock_) * speed_;
    for (const auto& system : systems_) {
        // Particles that follow are kept in the node's own space, so its place must not go into
        // them here.
        system->Advance(seconds, system->Design().follows ? Transform() : place);
    }
    return true;
}

}  // namespace engine
