/*
 * Animates parts of an effect with tweens: one moves a node along a line, another grows it on
 * start and shrinks it on stop, and a variant of the latter also picks a random tile of a sheet.
 * Playing at an independent speed builds the same tween and then hands it to TimeExtensions.
 * Stopping a move puts the node back where it began, while stopping a growth begins a new tween.
 */
#include "battle/presentation/vfx/tween_vfx.h"

#include <cmath>

#include "battle/presentation/match/time_manager.h"
#include "engine/core/random.h"
#include "engine/motion/node_tweens.h"
#include "engine/render/material.h"
#include "engine/world/world_graphic.h"

namespace battle {

using engine::Node;
using engine::Vec3;

void MovementVfx::Play() {
    if (!Target) return;
    Start();
    Target->SetScale({1, 1, 1});
}

void MovementVfx::PlayTimeScaleIndependent(float timeScale) {
    if (!Target) return;
    Start();
    TimeExtensions::PlayIndependentTimescale(sequence_, timeScale);
}

void MovementVfx::Start() {
    Node& target = *Target;
    // HideOnFinish may have switched the node off at the end of the last move.
    if (!target.ActiveSelf()) target.SetActive(true);
    target.SetPosition(InitialPos);
    // With DoBackwards the duration covers both ways: 1 second becomes 0.5 there and 0.5 back, by
    // the two yoyo loops.
    engine::Tween move = engine::Animate<Vec3>(target, InitialPos, FinalPos, DoBackwards ? Duration / 2 : Duration,
                                               [this](const Vec3& position) {
                                                   Target->SetPosition(position);
                                                   if (!ScaleOnHeight) return;
                                                   // Above zero at whatever height and 1 at height 0; a
                                                   // height of 2 gives about 1.22.
                                                   const float scale = std::exp(0.1f * position.y);
                                                   Target->SetScale({scale, scale, scale});
                                               });
    move.Ease(Ease);
    if (DoBackwards) move.Loops(2, engine::LoopKind::Yoyo);
    sequence_ = engine::Sequence(target).Append(move).OnComplete([this] {
        if (HideOnFinish && Target) Target->SetActive(false);
    });
}

void MovementVfx::Stop() {
    sequence_.Complete();
    sequence_ = {};
    if (Target) Target->SetPosition(InitialPos);
    if (keptDuration_) Duration = *keptDuration_;
    keptDuration_.reset();
}

void MovementVfx::ApplyTransform(const TransformParams& parameters) {
    if (OverrideDuration == TransformParamsDuration::None) return;
    // Later calls before Stop must not overwrite the original with a duration that came from the
    // caller.
    if (!keptDuration_) keptDuration_ = Duration;
    Duration = OverrideDuration == TransformParamsDuration::Duration ? parameters.Duration : parameters.Delay;
}

void MovementVfx::SetRenderLayer(int32_t layer) {
    if (Target) SetLayerBelow(*Target, layer);
}

void ObjectVfx::Start() {
    if (!Target) return;
    Target->SetScale(InitialScale);
    change_.Kill();
    change_ = ScaleTo(*Target, 1, Duration);
}

void ObjectVfx::PlayTimeScaleIndependent(float timeScale) {
    Start();
    TimeExtensions::PlayIndependentTimescale(change_, timeScale);
}

void ObjectVfx::Stop() {
    if (!Target) return;
    // The shrinking begins at full size, even when the growth was cut short.
    Target->SetScale({1, 1, 1});
    change_.Kill();
    change_ = ScaleTo(*Target, 0, Duration);
}

void ObjectVfx::SetRenderLayer(int32_t layer) {
    if (Target) SetLayerBelow(*Target, layer);
}

void SpriteVfx::Start() {
    ObjectVfx::Start();
    const int32_t tiles = Columns * Rows;
    if (tiles <= 0 || !Renderer) return;
    const int32_t tile = engine::Chance().Whole(0, tiles);
    const auto columns = static_cast<float>(Columns);
    const auto rows = static_cast<float>(Rows);
    auto material = std::make_shared<engine::Material>();
    // Scale first, then offset: with 4 columns and 2 rows, tile 6 is at column 2 and row 1, which
    // gives 0.25, 0.5, 0.5, 0.5.
    material->SetVector("_UvScaleOffset", {1 / columns, 1 / rows, static_cast<float>(tile % Columns) / columns,
                                           static_cast<float>(tile / Columns) / rows});
    Renderer->SetMaterial(std::move(material));
}

}  // namespace battle
