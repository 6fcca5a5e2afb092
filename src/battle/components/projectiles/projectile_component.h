#pragma once

#include <limits>
#include <memory>

#include "battle/components/heroes/hero_target_wrapper.h"
#include "battle/components/projectiles/hit_test.h"
#include "battle/simulation/core/enemy_target.h"
#include "battle/simulation/core/game_component.h"
#include "battle/simulation/data/projectile_data.h"
#include "battle/simulation/math/hit_points.h"

namespace battle {

class GameSimulation;
class ProjectileMovementComponent;
enum class ProjectileLifecycleType : int32_t;

/// A shot on its way. It starts its movement, finds out what its shape touches, hits it, and ends for one of the
/// reasons its attack block names; the hero's attack chain and the presentation follow every step of its life. A
/// projectile can have hit points, which enemies attack.
class ProjectileComponent final : public GameComponent, public IEnemyTarget {
public:
    ProjectileComponent(std::shared_ptr<ProjectileData> data, const HeroTargetWrapper& target,
                        ProjectileMovementComponent& movement, GameSimulation& simulation);

    int16_t EntityId() const override { return GameComponent::EntityId(); }
    Vec2 Position() const override { return GameComponent::Position(); }
    Fix64 TargetRadius() const override { return data_->ShapeValue / 2; }
    void ReceiveAttack(int damage) override { hp_.TakeDamage(damage); }

    const ProjectileData& Data() const { return *data_; }
    const HeroTargetWrapper& TargetWrapper() const { return target_; }
    const HitPoints& HP() const { return hp_; }
    bool IsAlive() const { return hp_.IsAlive(); }

    /// The number of penetrations after which it hits nothing more.
    int Penetration() const;
    bool CanHitMoreTargets() const;
    bool HasHitTarget(int16_t entityId) const { return data_->HitTargetsBitmask.HasBit(entityId); }
    /// The projectile ends in its next PreGameUpdate.
    void ScheduleRemoval();

    void PreGameUpdate(int tick, int tickReal) override;
    void GameUpdate(int tick, int tickReal) override;
    void PostGameUpdate(int tick, int tickReal) override;
    void HashState(StateHash& hash) const override;

private:
    void CheckEndTriggers(int tick);
    void Leave(int tick);
    void HandleCollisionCycle(int tick);
    ProjectileSweep MakeSweep() const;
    template <class Target>
    bool HitIfTouched(Target& target, const ProjectileSweep& sweep);
    bool HitTarget(IProjectileTarget& target);
    void NotifyLifecycle(ProjectileLifecycleType type, Vec2 position);

    static constexpr int NotYet = std::numeric_limits<int>::max();

    std::shared_ptr<ProjectileData> data_;
    HeroTargetWrapper target_;
    ProjectileMovementComponent& movement_;
    GameSimulation& simulation_;
    HitPoints hp_;
    int startTick_ = NotYet;
    int64_t lastCollisionCycleTick_ = std::numeric_limits<int>::min();
    int64_t penetrationCount_ = 0;
    int delayInTicks_;
    /// Negative for a projectile that time doesn't end.
    int durationInTicks_;
    bool shouldBeRemoved_ = false;
};

}  // namespace battle
