/*
 * Keeps a projectile at the origin that the base Awake gives it: Update does nothing, so the
 * velocity set there never moves it, and its movement never asks for removal.
 */
#pragma once

#include "battle/components/projectiles/projectile_movement_component.h"

namespace battle {

/// Stays where it was cast.
class StaticProjectileMovement final : public ProjectileMovementComponent {
public:
    using ProjectileMovementComponent::ProjectileMovementComponent;

    Vec2 VelocityNormalized() const override { return {}; }
    Vec2 NextPosition() const override { return Position(); }
    void Update(int /*tick*/) override {}
    bool ShouldForceRemoval() const override { return false; }
};

}  // namespace battle
