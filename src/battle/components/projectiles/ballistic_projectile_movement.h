#pragma once

#include "battle/components/projectiles/projectile_movement_component.h"

namespace battle {

/// Flies straight on until it leaves the field. Base of everything that flies.
class BallisticProjectileMovement : public ProjectileMovementComponent {
public:
    using ProjectileMovementComponent::ProjectileMovementComponent;

    Vec2 VelocityNormalized() const override { return Direction(); }
    Vec2 NextPosition() const override { return Position() + Velocity(); }
    void Update(int /*tick*/) override { SetPosition(NextPosition()); }
    bool ShouldForceRemoval() const final { return IsProjectileOutsideField(); }
};

}  // namespace battle
