/*
 * Keeps a projectile on top of a target by copying the target's position in every update. The
 * plain variant looks for a replacement as soon as its target is gone, and asks for removal if
 * there is none. The delayed variant changes targets on a timer and waits in place while it has
 * none. Both choose through FindTarget, which leaves the comparison to the target ranking.
 */
#include "battle/components/projectiles/target_follow_projectile_movement.h"

#include "battle/components/projectiles/projectile_targets.h"
#include "battle/components/projectiles/target_ranking.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/data/projectile_data.h"

namespace battle {

void TargetFollowProjectileMovement::Awake() {
    // Has to come first, since it writes the origin and the projectile's own velocity, which the
    // target's values then replace. Without a target those base values stay.
    ProjectileMovementComponent::Awake();
    if (!target_) return;
    SetPosition(target_->Position());
    SetVelocity(target_->Velocity());
}

void TargetFollowProjectileMovement::Update(int /*tick*/) {
    // The search starts from where the lost target was last followed to. If it finds nothing the
    // target becomes null, which makes ShouldForceRemoval true.
    if (!target_ || !target_->IsAlive()) SetTarget(FindTarget(false));
    MoveToTarget();
}

void TargetFollowProjectileMovement::MoveToTarget() {
    if (target_) SetPosition(target_->Position());
}

IProjectileTarget* TargetFollowProjectileMovement::FindTarget(bool onlyNew) const {
    constexpr Fix64 radius = Constants::ProjectileTargetFollowSearchRadius;
    IProjectileTarget* best = nullptr;
    IProjectileTarget* last = nullptr;
    bool isBossFound = false;
    ForEachProjectileTarget(Simulation().EntityPool(), Data().Team, [&]<class Target>(Target& target) {
        // The visitor can't break off the loop, so once a boss is found the remaining targets are
        // skipped here.
        if (isBossFound || !target.IsAlive() || target.IsInvincible()) return;
        if (onlyNew && Data().HitTargetsBitmask.HasBit(target.EntityId())) return;
        // Noted before the range check, so the fallback can be at any distance. It is the last one
        // visited, not the nearest.
        last = &target;
        if ((target.Position() - Position()).MagnitudeSqr() > radius * radius) return;
        if (targetType_ == AttackTargetType::Boss) {
            // Decided at compile time because the visitor is also built for props, and only
            // enemies are asked for IsBoss.
            if constexpr (std::is_same_v<Target, EnemyComponent>) isBossFound = target.IsBoss();
            if (isBossFound) best = &target;
        } else if (RanksTargets(targetType_)) {
            if (!best || IsBetterTarget(targetType_, target, *best, Position())) best = &target;
        }
    });
    // A type that is neither Boss nor ranked leaves `best` null, so it finds a target only through
    // the `onlyNew` fallback.
    return best || !onlyNew ? best : last;
}

void TargetFollowProjectileMovement::HashState(StateHash& hash) const {
    ProjectileMovementComponent::HashState(hash);
    hash.Add(target_ ? target_->EntityId() : GameEntity::UndefinedId);
}

TargetFollowDelayProjectileMovement::TargetFollowDelayProjectileMovement(const ProjectileData& data,
                                                                         GameSimulation& simulation,
                                                                         const HeroTargetWrapper& target)
    : TargetFollowProjectileMovement(data, simulation, target), lastNewTargetTick_(simulation.Tick()) {}

void TargetFollowDelayProjectileMovement::Update(int tick) {
    // Only lets go of the dead target; the projectile stays where it is until the next hop is due.
    if (Target() && !Target()->IsAlive()) SetTarget(nullptr);
    // Strictly less: with a delay of 10 and the last hop at tick 100, tick 110 still waits and 111
    // hops. The timer restarts even if the search finds nothing.
    if (Constants::ProjectileTargetFollowDelay + lastNewTargetTick_ < tick) {
        lastNewTargetTick_ = tick;
        SetTarget(FindTarget(true));
    }
    MoveToTarget();
}

void TargetFollowDelayProjectileMovement::HashState(StateHash& hash) const {
    TargetFollowProjectileMovement::HashState(hash);
    hash.Add(lastNewTargetTick_);
}

}  // namespace battle
