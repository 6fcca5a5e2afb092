/*
 * Drives one shot from launch to its return to the pool. Bind must come first, as it sets the
 * direction and the caster to follow; LeaveHand then adds a sideways start that Sync lets fade. An
 * effect hung on the body by Attach is kept as the player to stretch only if the shot was bound to
 * a living caster.
 */
#include "battle/presentation/visuals/projectile_visual.h"

#include <algorithm>
#include <cmath>

#include "battle/presentation/visuals/visual_utils.h"
#include "engine/core/frame_loop.h"

namespace battle {

using engine::Vec3;

void ProjectileVisual2d::Bind(int16_t entityId, Vec3 initialDirection, float shapeValue,
                              std::weak_ptr<IVisual> followOrigin, const TransformParams& parameters) {
    entityId_ = entityId;
    scale_ = shapeValue;
    model_.Root().SetRotation({});
    initialDirection_ = VisualUtils::LookAlong(initialDirection);
    model_->Body->SetRotation(initialDirection_);
    // Kept apart from the weak pointer, because Attach must know that the shot was tied even if
    // the caster has gone since.
    follows_ = followOrigin.lock() != nullptr;
    followOrigin_ = std::move(followOrigin);
    vfxParameters_ = parameters;
    vfxPlayer_ = nullptr;
}

void ProjectileVisual2d::LeaveHand(Vec3 hand) {
    // The effects of shots are drawn at this height.
    constexpr float FlightHeight = 0.55f;
    aside_ = hand - Vec3(0, FlightHeight, 0);
    // Sync measures the fading of the offset from this moment. A hand at (0.2, 0.9, 0.3) gives an
    // offset of (0.2, 0.35, 0.3).
    start_ = engine::FrameLoop::Current().Time();
}

void ProjectileVisual2d::Sync(const ProjectileSnapshot& me, const Snapshot&, const IQuerySnapshot&, float,
                              bool isLastSync) {
    visualHp_ = isLastSync ? 0 : me.HP;
    visualMaxHp_ = me.MaxHP;
    if (!model_) return;
    engine::Quat rotation = initialDirection_;
    if (const auto origin = followOrigin_.lock()) {
        const engine::Node* const team = model_.Root().Parent();
        // The snapshot's position is relative to the root's parent, so the caster's world position
        // is brought into that space before the two are subtracted.
        const Vec3 from = team ? team->ToLocal(origin->VisualPosition()) : origin->VisualPosition();
        const Vec3 way{me.Position.x - from.x, -from.y, me.Position.y - from.z};
        if (const float length = way.Length(); length > 0) {
            // Only the turn about the vertical axis is kept, so the body stays level although the
            // way leads down to the ground.
            rotation = engine::Quat::FromEuler({0, VisualUtils::LookAlong(way).ToEuler().y, 0});
            if (vfxPlayer_) {
                vfxParameters_.Length = length;
                vfxPlayer_->ApplyTransform(vfxParameters_);
            }
        }
    }
    constexpr double Joining = 0.3;
    const double share = (engine::FrameLoop::Current().Time() - start_) / Joining;
    // Halfway through the 0.3 the offset is halved; afterwards the clamp holds it at zero, where
    // it would otherwise grow the other way.
    const Vec3 aside = aside_ * static_cast<float>(std::max(0.0, 1 - share));
    model_.Root().SetPosition(VisualUtils::ToVector3(me.Position) + aside);
    model_->Body->SetRotation(rotation);
}

void ProjectileVisual2d::Attach(engine::Node& child) {
    if (!model_) return;
    ModelHold::AttachTo(child, *model_->Body, true);
    if (follows_) vfxPlayer_ = child.Get<VfxPlayer>();
}

void ProjectileVisual2d::Release() {
    life_.Cancel();
    if (!model_ || model_.Root().IsDying()) return;
    // The pooled body must not carry its effect into the next shot.
    while (model_->Body->ChildCount() > 0) model_->Body->Child(0).SetParent(nullptr, true);
}

}  // namespace battle
