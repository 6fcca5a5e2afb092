/*
 * Hands each call on to the effects in Feedbacks and passes over empty references. Starting also
 * leaves out disabled effects, while a stop, a layer or a transform reaches those too. Both ways
 * to start set the depth of the child nodes first.
 */
#include "battle/presentation/vfx/vfx_player.h"

#include "battle/presentation/vfx/vfx.h"

namespace battle {
namespace {

/// Depth for each unit of height on the line towards a camera that looks down at 56 degrees.
constexpr float DepthPerHeight = -0.6745085f;

}  // namespace

void VfxPlayer::Play() {
    isPlaying_ = true;
    ApplyOffset();
    for (const engine::Ref<Vfx>& part : Feedbacks) {
        if (part && part->ActiveAndEnabled()) part->Play();
    }
}

void VfxPlayer::PlayTimeScaleIndependent(float timeScale) {
    isPlaying_ = true;
    ApplyOffset();
    for (const engine::Ref<Vfx>& part : Feedbacks) {
        if (part && part->ActiveAndEnabled()) part->PlayTimeScaleIndependent(timeScale);
    }
}

int32_t VfxPlayer::Stop() {
    isPlaying_ = false;
    for (const engine::Ref<Vfx>& part : Feedbacks) {
        if (part) part->Stop();
    }
    // IsPlaying is false from here on, though the parts may still be dying away.
    return StopDelay;
}

void VfxPlayer::SetRenderLayer(int32_t layer) {
    for (const engine::Ref<Vfx>& part : Feedbacks) {
        if (part) part->SetRenderLayer(layer);
    }
}

void VfxPlayer::ApplyTransform(const TransformParams& parameters) {
    for (const engine::Ref<Vfx>& part : Feedbacks) {
        if (part) part->ApplyTransform(parameters);
    }
}

// Overwrites z from y instead of adding to it, so an effect that plays again doesn't drift. At
// scale 2 and y 1, z becomes about -1.35.
void VfxPlayer::ApplyOffset() {
    if (!ApplyCustomOffset) return;
    const float scale = Owner().Scale().x;
    for (std::size_t i = 0; i < Owner().ChildCount(); ++i) {
        engine::Node& child = Owner().Child(i);
        const engine::Vec3 position = child.Position();
        child.SetPosition({position.x, position.y, scale * position.y * DepthPerHeight});
    }
}

}  // namespace battle
