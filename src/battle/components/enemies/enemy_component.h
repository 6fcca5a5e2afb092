#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "battle/simulation/core/enemy_target.h"
#include "battle/simulation/core/game_entity.h"
#include "battle/simulation/core/projectile_target.h"
#include "battle/simulation/data/enemy_data.h"
#include "battle/simulation/data/tile_range.h"

namespace battle {

class EnemyEffectComponent;
class GameSimulation;

/// Whose damage it is.
struct DamageSource {
    int16_t HeroId = -1;
    int HeroSlotId = 0;
    std::string_view HeroFaction;
};

/// An enemy on the field. It walks from its portal to the barrier of its team, or to whatever taunts it, stops where
/// its attacks reach, attacks on its cooldown, takes hits and dies. Whoever spawned it takes it off the field.
class EnemyComponent : public IProjectileTarget {
public:
    EnemyComponent(std::shared_ptr<battle::EnemyData> data, GameSimulation& simulation);

    battle::EnemyData& EnemyData() const { return *data_; }
    battle::Team Team() const { return data_->Team; }
    EnemyStats& Stats() const { return data_->Stats; }

    const HitPoints& HP() const final { return hp_; }
    HitPoints& HP() { return hp_; }
    bool IsAlive() const final { return hp_.IsAlive(); }
    bool IsInvincible() const final { return isInvincible_; }
    void SetIsInvincible(bool value) { isInvincible_ = value; }
    int PenetrationCut() const final { return penetrationCut_; }
    Fix64 Radius() const final { return data_->Radius; }
    /// 0 while the enemy doesn't move.
    Fix64 Speed() const final { return isMoving_ ? Stats().Speed.Value() : Fix64::Zero; }
    Fix64 MinPositionY() const override;
    /// There it may slide along the wall or be jostled, and strikes all the same.
    bool IsAtTarget() const { return reachTargetPosition_ && Position().y < MinPositionY() + Fix64::Half; }
    bool IsInsideRange(const TileRange& range) const final {
        return IsBoss() ? IsBossInsideRange(range) : range.InRange(Position());
    }
    Vec2 GetCollisionDirection(Vec2 position, Fix64 speed) const final;

    bool IsBoss() const { return !bossDetectionRange_.empty(); }
    /// Has to be told when a status effect or a skill has changed a stat.
    void OnStatsChanged();

    int FactionIndex() const { return EnemyData().FactionIndex; }
    EnemyEffectComponent& EffectComponent() const { return *effectComponent_; }
    /// Multiplies all damage taken.
    Fix64Modifiable& DamageTakenMultiplier() { return damageTakenMultiplier_; }

    void ReceiveHit(ProjectileComponent& projectile, int penetrationCount) final;
    void TakeDamage(Fix64 damage, const DamageSource& source, Fix64 factionBonus = 1, Fix64 critical = 1,
                    bool isStatusEffect = false);
    /// Runs once, inside the blow that kills the enemy.
    void AddDeathAction(std::function<void()> action) { deathActions_.push_back(std::move(action)); }

    /// A push that starts strong and fades; over the next ticks it moves the enemy by about `force`.
    void ApplyForce(Vec2 force);

    const IEnemyTarget& CurrentTarget() const;
    /// False when the enemy already has another target than its barrier.
    bool AddOverrideTarget(ComponentRef<IEnemyTarget> target);
    /// Sends the enemy back to its barrier. False when this isn't its target.
    bool RemoveOverrideTarget(int16_t targetId);

    void SetCollisionResolutionForce(Vec2 force) { collisionResolutionForce_ = force; }
    /// Moves the enemy by the force and clears it.
    void ApplyCollisionResolutionForce();

    void Awake() override;
    void PreGameUpdate(int tick, int tickReal) override;
    void GameUpdate(int tick, int tickReal) override;
    void HashState(StateHash& hash) const override;

protected:
    GameSimulation& Simulation() const { return simulation_; }
    int AwakeTick() const { return awakeTick_; }
    void SetMainTarget(ComponentRef<const IEnemyTarget> target);
    void RunDeathActions();
    void PublishDeath(const DamageSource& source);

    virtual void UpdatePosition();
    virtual void HandleEnemyAttack(int tick);
    /// Called when damage has killed the enemy, before the others hear of it.
    virtual void OnEnemyDied(const DamageSource& /*source*/) {}

private:
    bool IsBossInsideRange(const TileRange& range) const;
    /// Moves the enemy, but not below its stop line nor out of the field's sides.
    void Move(Vec2 displacement);
    void ResetAttackCycle();

    std::shared_ptr<battle::EnemyData> data_;
    GameSimulation& simulation_;
    HitPoints hp_;
    EnemyEffectComponent* effectComponent_ = nullptr;
    ComponentRef<const IEnemyTarget> mainTarget_;
    /// Where the main target's reach ends. Barriers don't move, and the heroes of a shooter run have no such line.
    Fix64 mainTargetEdgeY_;
    ComponentRef<IEnemyTarget> overrideTarget_;
    Fix64Modifiable damageTakenMultiplier_{1};
    Vec2 currentForce_;
    Vec2 collisionResolutionForce_;
    /// Up to here the enemy is still coming out of its portal.
    Fix64 invincibleAboveY_;
    /// Hits that are absorbed; keeps counting below 0.
    int64_t shieldCount_;
    int penetrationCut_;
    int awakeTick_ = 0;
    int64_t lastAttackTick_ = 0;
    /// When the prepared attack lands.
    int64_t nextDamageTick_ = 0;
    bool isInvincible_ = true;
    bool isMoving_ = false;
    bool reachTargetPosition_ = false;
    bool abilitiesInitialized_ = false;
    /// Points on the lower half of a boss's outline; a range that holds one of them reaches the boss.
    std::vector<Vec2, Recycling<Vec2>> bossDetectionRange_;
    std::vector<std::function<void()>, Recycling<std::function<void()>>> deathActions_;
};

}  // namespace battle
