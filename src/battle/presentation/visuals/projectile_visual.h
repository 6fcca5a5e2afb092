#pragma once

#include "battle/presentation/vfx/vfx_player.h"
#include "battle/presentation/visuals/model_visual.h"

namespace battle {

/// A shot. Its model is an empty body from a pool; the effect that is attached to it gives it its look.
class ProjectileVisual2d final : public ModelVisual<IProjectileVisual> {
public:
    using ModelVisual::ModelVisual;

    /// A shot that stays tied to its caster stretches its effect from there; `followOrigin` is null for all others.
    void Bind(int16_t entityId, engine::Vec3 initialDirection, float shapeValue, std::weak_ptr<IVisual> followOrigin,
              const TransformParams& parameters);

    /// It begins at its hero's hand, so far from its hero's place, and comes to its own way while it flies.
    void LeaveHand(engine::Vec3 hand);

    void Sync(const ProjectileSnapshot& me, const Snapshot&, const IQuerySnapshot&, float, bool isLastSync) override;
    void Attach(engine::Node& child) override;
    /// The model belongs to its pool, which takes it back.
    void Release() override;

    IVisualAnimator& VisualAnimator() override { return animator_; }
    std::string Key() const override { return {}; }
    engine::Vec3 TagOffset() const override { return {0, 0.75f, 0}; }
    int64_t VisualHP() const override { return visualHp_; }
    int64_t VisualMaxHP() const override { return visualMaxHp_; }
    float Scale() const override { return scale_; }
    float CollisionRadius() const override { return scale_ * 0.5f; }

    const engine::Ref<VisualModel>& Model() const { return model_.Get(); }

private:
    NullVisualAnimator animator_;
    int64_t visualHp_ = 0, visualMaxHp_ = 0;
    float scale_ = 1;
    engine::Quat initialDirection_;
    std::weak_ptr<IVisual> followOrigin_;
    bool follows_ = false;
    engine::Ref<VfxPlayer> vfxPlayer_;
    TransformParams vfxParameters_;
    engine::Vec3 aside_;
    double start_ = 0;
};

}  // namespace battle
