/*
 * Takes one step per tick and, where it would cross a wall, puts the projectile on that wall and
 * mirrors the matching velocity component. Each axis is handled separately, so a corner can turn
 * both.
 */
#include "battle/components/projectiles/bounceable_projectile_movement.h"

#include "battle/simulation/core/constants.h"

namespace battle {

void BounceableProjectileMovement::Update(int /*tick*/) {
    constexpr Fix64 side = Constants::FieldHalfSize.x;
    Vec2 next = NextPosition();
    Vec2 velocity = Velocity();
    if (Abs(next.x) > side) {
        next.x = Clamp(next.x, -side, side);
        velocity.x = -velocity.x;
    }
    if (next.y > MaxPositionY()) {
        next.y = MaxPositionY();
        velocity.y = -velocity.y;
    }
    // Only downward movement is turned, so a projectile still below the limit can rise past it.
    if (next.y < MinPositionY() && velocity.y < Fix64::Zero) {
        next.y = MinPositionY();
        velocity.y = -velocity.y;
    }
    SetPosition(next);
    SetVelocity(velocity);
}

}  // namespace battle
