/*
 * Replaces only the step taken each tick; removal outside the field stays with the base, where it
 * is final.
 */
#pragma once

#include "battle/components/projectiles/ballistic_projectile_movement.h"

namespace battle {

/// Bounces off the walls.
class BounceableProjectileMovement final : public BallisticProjectileMovement {
public:
    using BallisticProjectileMovement::BallisticProjectileMovement;

    void Update(int tick) override;
};

}  // namespace battle
