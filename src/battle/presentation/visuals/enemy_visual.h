#pragma once

#include "battle/presentation/visuals/model_visual.h"
#include "battle/simulation/math/fix64.h"
#include "engine/core/task.h"

namespace battle {

struct OnEnemyDiedEvent;
struct OnEnemyPrepAttackEvent;
struct OnEnemyReceiveDamageEvent;
struct OnEnemyUnspawnEvent;

/// An enemy's model on the field. It walks at its record's speed, flashes when it is hit, dies, and swings so that the
/// blow falls when its attack lands.
class EnemyVisual2d final : public ModelVisual<IEnemyVisual> {
public:
    using ModelVisual::ModelVisual;

    /// The camera's angle in degrees: how far the flat figure leans back to face it.
    void Bind(IEventSub& events, int16_t entityId, float scale, int32_t level, int32_t tier, float cameraAngle);

    void Sync(const EnemySnapshot& me, const Snapshot&, const IQuerySnapshot&, float, bool) override;
    void SetColorOverlay(engine::Color color) override;
    void Attach(engine::Node& child) override;
    void Release() override;

    IVisualAnimator& VisualAnimator() override { return *animator_; }
    std::string Key() const override { return {}; }
    engine::Vec3 TagOffset() const override { return model_ ? model_->TagOffset : engine::Vec3(0, 1, 0); }
    int64_t VisualHP() const override { return visualHp_; }
    int64_t VisualMaxHP() const override { return visualMaxHp_; }
    int32_t VisualDamage() const { return visualDamage_; }
    float Scale() const override { return scale_; }
    float CollisionRadius() const override { return collisionRadius_; }
    int32_t Level() const { return level_; }
    int32_t Tier() const { return tier_; }

private:
    void OnReceiveDamage(const OnEnemyReceiveDamageEvent& damage);
    void OnDied(const OnEnemyDiedEvent&);
    void OnUnspawn(const OnEnemyUnspawnEvent&);
    void OnPrepAttack(const OnEnemyPrepAttackEvent& attack);
    engine::Task<> Attack(float prepare, float execute, engine::CancellationToken token);

    int32_t level_ = 0, tier_ = 0;
    int64_t visualHp_ = 0, visualMaxHp_ = 0;
    int32_t visualDamage_ = 0;
    float collisionRadius_ = 0;
    float scale_ = 1;
    engine::Ref<ModelTint> tint_;
    std::unique_ptr<IVisualAnimator> animator_ = std::make_unique<NullVisualAnimator>();
    float lastSpeed_ = 0;
    /// In unscaled time: until then a change of speed doesn't break off an attack.
    double lastAttackWaitTime_ = 0;
    /// Of the attack that runs; there is at most one.
    engine::CancellationSource attack_;
};

}  // namespace battle
