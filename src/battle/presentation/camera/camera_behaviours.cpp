/*
 * Turns triggers into per-frame offsets: a Do method starts a tween that writes into the
 * behaviour's own fields, and Update hands their present value to the caller. running_ is raised
 * at the start and lowered when the tween completes. CameraDisplacementX and CameraDrag have no
 * tween and work from their public fields.
 */
#include "battle/presentation/camera/camera_behaviours.h"

#include <algorithm>

#include "battle/presentation/match/time_manager.h"
#include "engine/motion/node_tweens.h"
#include "engine/scene/node.h"
#include "engine/world/world_camera.h"

namespace battle {

using engine::Ease;
using engine::Vec3;

CameraTransform CameraTransform::FromCamera(engine::WorldCamera& camera) {
    const engine::Node& node = camera.Owner();
    return {node.WorldPosition(), node.WorldRotation().ToEuler(), camera.Lens().orthographicSize};
}

// The callbacks hold this, so the object must stay in place while the tween lives; AddBehaviour
// keeps it behind a unique_ptr.
void CameraShake::DoShake(float duration, float strength, int vibrato) {
    if (running_) return;
    running_ = true;
    local_.Clean();
    tween_ = engine::OwnedTween(
        engine::Shake(duration, {.strength = {strength, strength, strength}, .vibrato = vibrato, .randomness = 45},
                      [this](Vec3 offset) { local_.Position = offset; })
            .OnComplete([this] {
                // Without this the last offset would stay added to the pose after the end.
                local_.Clean();
                running_ = false;
            }));
}

void CameraShake::Update(CameraTransform&, CameraTransform& camAdd) {
    camAdd = local_;
}

void CameraPunch::DoPunchAlleviate(Vec3 direction, float durationPunch, float durationAlleviate) {
    if (running_) return;
    running_ = true;
    local_.Clean();
    const auto move = [this](const Vec3& offset) { local_.Position = offset; };
    tween_ =
        engine::OwnedTween(engine::Sequence()
                               .Append(engine::Animate<Vec3>({}, direction, durationPunch, move).Ease(Ease::OutSine))
                               .Append(engine::Animate<Vec3>(direction, {}, durationAlleviate, move).Ease(Ease::InSine))
                               .OnComplete([this] {
                                   local_.Clean();
                                   running_ = false;
                               }));
}

void CameraPunch::Update(CameraTransform&, CameraTransform& camAdd) {
    camAdd = local_;
}

void CameraZoom::DoZoom(float durationIn, float durationOut, float distancePercent, float backDelay,
                        bool timeScaleIndependent) {
    if (running_) return;
    running_ = true;
    distancePercent_ = distancePercent;
    const auto zoom = [this](float factor) { lerpFactor_ = factor; };
    engine::Tween tween = engine::Sequence()
                              .Append(engine::Animate<float>(0, 1, durationIn, zoom).Ease(Ease::OutSine))
                              .Interval(backDelay)
                              .Append(engine::Animate<float>(1, 0, durationOut, zoom).Ease(Ease::InSine))
                              .OnComplete([this] { running_ = false; });
    if (timeScaleIndependent) TimeExtensions::PlayIndependentTimescale(tween, TimeManager::TimeScale());
    tween_ = engine::OwnedTween(tween);
}

void CameraZoom::Update(CameraTransform& camBase, CameraTransform& camAdd) {
    camAdd.Clean();
    if (!running_) return;
    const float size = camBase.OrthographicSize;
    // Worked out from the present base, so it fits even while an intro changes the size. Size 10,
    // share 0.98 and factor 0.5 give (9.8 - 10) * 0.5 = -0.1.
    camAdd.OrthographicSize = (size * distancePercent_ - size) * std::clamp(lerpFactor_, 0.0f, 1.0f);
}

void CameraDisplacementX::Update(CameraTransform& camBase, CameraTransform& camAdd) {
    camAdd.Clean();
    // Writes the base itself, which holds x there; offsets of other behaviours still come on top.
    camBase.Position.x = DisplacementX;
}

void CameraDrag::Update(CameraTransform&, CameraTransform& camAdd) {
    const Vec3 goal = Dragging ? CapAccumulative : Vec3();
    // Goes a share of the remaining way per frame, so it slows down near the goal: with factor
    // 0.25 and a goal of 8 it reaches 2, 3.5, then 4.625. A factor of 0 never moves.
    local_.Position = engine::Lerp(local_.Position, goal, std::clamp(LerpFactor, 0.0f, 1.0f));
    camAdd = local_;
}

}  // namespace battle
