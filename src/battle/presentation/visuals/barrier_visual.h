/*
 * A visual for something that stands still: it ignores attachments and layers and gives fixed
 * answers for rotation, scale and radius. HP and place come from Sync, hits from the events that
 * Bind subscribes to.
 */
#pragma once

#include "battle/presentation/visuals/model_visual.h"

namespace battle {

struct OnBarrierHitEvent;

/// The wall that the enemies attack. It crumbles in stages.
class BarrierVisual final : public ModelVisual<IBarrierVisual> {
public:
    using ModelVisual::ModelVisual;

    // A shared_ptr must already own the visual: Listen keeps a weak reference to it, and an empty
    // one would drop every hit.
    void Bind(IEventSub& events, int16_t entityId, engine::Vec3 initialPosition, battle::Team team);

    void Sync(const BarrierSnapshot& me, const Snapshot&, const IQuerySnapshot&, float, bool) override;
    void Attach(engine::Node&) override {}
    void Detach(engine::Node*) override {}
    void SetRenderLayer(int32_t) override {}

    engine::Vec3 VisualPosition() const override { return position_; }
    engine::Quat CurrentRotation() const override { return {}; }
    IVisualAnimator& VisualAnimator() override { return animator_; }
    std::string Key() const override { return "Base"; }
    /// At the end of the field, below its heroes.
    engine::Vec3 TagOffset() const override { return {0, 0, -1.6f}; }
    int64_t VisualHP() const override { return visualHp_; }
    int64_t VisualMaxHP() const override { return visualMaxHp_; }
    float Scale() const override { return 1; }
    float CollisionRadius() const override { return 0; }

private:
    void OnHit(const OnBarrierHitEvent& hit);
    void ShowState(float share);

    NullVisualAnimator animator_;
    battle::Team team_ = battle::Team::Home;
    engine::Vec3 position_;
    int64_t visualHp_ = 0, visualMaxHp_ = 0;
    // The share last handed to ShowState, which runs again only when the share changes noticeably.
    float lastHpPercent_ = 0;
    // Belongs to the stage that shows; empty until one is chosen.
    engine::Ref<engine::WorldParticles> attackedPs_;
};

}  // namespace battle
