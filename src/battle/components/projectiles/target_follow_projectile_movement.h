#pragma once

#include "battle/components/heroes/hero_target_wrapper.h"
#include "battle/components/projectiles/projectile_movement_component.h"

namespace battle {

/// Rides on a target and, when that one is dead, on another one nearby.
class TargetFollowProjectileMovement : public ProjectileMovementComponent {
public:
    TargetFollowProjectileMovement(const ProjectileData& data, GameSimulation& simulation,
                                   const HeroTargetWrapper& target)
        : ProjectileMovementComponent(data, simulation),
          target_(target.TargetEntity()),
          targetType_(target.TargetType()) {}

    Vec2 VelocityNormalized() const final { return {}; }
    Vec2 NextPosition() const final { return target_ ? target_->Position() + target_->Velocity() : Position(); }
    void Update(int tick) override;
    bool ShouldForceRemoval() const override { return !target_; }

    void Awake() override;
    void HashState(StateHash& hash) const override;

protected:
    IProjectileTarget* Target() const { return target_.Get(); }
    void SetTarget(IProjectileTarget* target) { target_ = target; }
    void MoveToTarget();
    /// The best target near the projectile. With `onlyNew` it is one that the projectile hasn't hit yet and, when none
    /// is near, any such target on the field.
    IProjectileTarget* FindTarget(bool onlyNew) const;

private:
    ComponentRef<IProjectileTarget> target_;
    AttackTargetType targetType_;
};

/// Hops to a target that it hasn't hit yet, again and again.
class TargetFollowDelayProjectileMovement final : public TargetFollowProjectileMovement {
public:
    TargetFollowDelayProjectileMovement(const ProjectileData& data, GameSimulation& simulation,
                                        const HeroTargetWrapper& target);

    void Update(int tick) override;
    bool ShouldForceRemoval() const override { return false; }
    void HashState(StateHash& hash) const override;

private:
    int lastNewTargetTick_;
};

}  // namespace battle
