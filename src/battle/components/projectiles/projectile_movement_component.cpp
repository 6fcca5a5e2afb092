/*
 * Sets a projectile's starting position and velocity and tells when it touches a wall or has left
 * the field. Awake does the setup, and the derived movements take over from there in Update. The
 * upper limits come from the y of the center portal, read once in the constructor, so that portal
 * must be in the pool before a projectile is built.
 */
#include "battle/components/projectiles/projectile_movement_component.h"

#include "battle/components/enemies/enemy_portal_component.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/data/projectile_data.h"

namespace battle {

ProjectileMovementComponent::ProjectileMovementComponent(const ProjectileData& data, GameSimulation& simulation)
    : data_(data),
      simulation_(simulation),
      direction_(data.Direction),
      originPos_(data.OriginPos),
      portalY_(simulation.EntityPool().GetCenterPortal()->Position().y) {}

void ProjectileMovementComponent::Awake() {
    SetPosition(originPos_);
    // Distance per tick, not per second. SetDirection doesn't touch it, so a later change of
    // direction needs its own SetVelocity.
    SetVelocity(direction_ * data_.Speed / Constants::TicksPerSec);
}

Fix64 ProjectileMovementComponent::MinPositionY() {
    return Constants::BarrierPosition.y + Fix64::Half;
}

// The velocity test keeps a projectile that has just turned round at a wall from counting as a
// second hit while it is still at the limit.
bool ProjectileMovementComponent::IsProjectileInsideWall() const {
    constexpr Fix64 side = Constants::FieldHalfSize.x;
    const Vec2 position = Position();
    const Vec2 velocity = Velocity();
    return (position.x >= side && velocity.x > Fix64::Zero) || (position.x <= -side && velocity.x < Fix64::Zero) ||
           (position.y >= MaxPositionY() && velocity.y > Fix64::Zero) ||
           (position.y <= MinPositionY() && velocity.y < Fix64::Zero);
}

bool ProjectileMovementComponent::IsProjectileOutsideField() const {
    const Vec2 position = Position();
    // Wider than the wall limits: with the portal at y 20 the wall starts at 19, but only a y
    // above 20 is outside.
    return Abs(position.x) > Constants::ProjectileBorders.x || position.y < Constants::BarrierPosition.y - 4 ||
           position.y > portalY_;
}

void ProjectileMovementComponent::HashState(StateHash& hash) const {
    hash.Add(direction_);
}

}  // namespace battle
