/*
 * Writes fixed times into particle effects: both entry points end in OnCreated, which runs
 * Redesign over one list for particle life and over the other for emitting time. A node in both
 * lists gets both, since the second pass copies the design that the first has set.
 */
#include "foundation/art/duration_controller.h"

#include "engine/motion/particle_effect.h"

namespace foundation {
namespace {

// Calls `change` with every emitter of a copy of each effect's design and the effect's speed.
template <class Change>
void Redesign(const std::vector<engine::Ref<engine::Node>>& nodes, Change change) {
    for (const auto& node : nodes) {
        auto* effect = node ? node->Get<engine::ParticleEffect>() : nullptr;
        if (!effect || !effect->Effect()) continue;
        // The copy keeps the change from reaching whoever else holds the same design.
        const auto design = std::make_shared<engine::EffectDesign>(*effect->Effect());
        for (engine::EmitterDesign& emitter : design->emitters) change(emitter, effect->Speed());
        const bool plays = effect->IsPlaying();
        effect->SetEffect(design);
        if (plays) effect->Play();
    }
}

}  // namespace

void DurationController::SetDuration(float duration, float lifetime) {
    NewDuration = duration;
    NewLifetime = lifetime;
    for (const auto* nodes : {&LifetimeParticles, &DurationParticles}) {
        for (const auto& node : *nodes) {
            auto* effect = node ? node->Get<engine::ParticleEffect>() : nullptr;
            if (!effect) continue;
            effect->Stop();
            effect->Clear();
        }
    }
    OnCreated();
}

void DurationController::OnCreated() {
    Redesign(LifetimeParticles, [&](engine::EmitterDesign& emitter, float) {
        emitter.life = {NewLifetime, NewLifetime};
    });
    // An effect that runs faster has to last longer.
    Redesign(DurationParticles,
             [&](engine::EmitterDesign& emitter, float speed) { emitter.duration = NewDuration * speed; });
}

}  // namespace foundation
