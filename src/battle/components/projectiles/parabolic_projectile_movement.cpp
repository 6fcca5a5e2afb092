/*
 * Picks a landing point when the projectile starts and splits the way there into equal steps, one
 * per tick of the flight. The point isn't updated afterwards, so a target that changes course can
 * be missed.
 */
#include "battle/components/projectiles/parabolic_projectile_movement.h"

#include "battle/simulation/core/constants.h"
#include "battle/simulation/data/projectile_data.h"

namespace battle {

namespace {

int FlightTicks(const ProjectileData& data) {
    return (data.Duration * Constants::TicksPerSec).ToInt();
}

}  // namespace

bool ParabolicProjectileMovement::CanFly(const ProjectileData& data) {
    // Start divides by the flight ticks, so a parabolic projectile with none must be refused
    // beforehand.
    return data.MovementType != AttackMovementType::Parabolic || FlightTicks(data) >= 1;
}

void ParabolicProjectileMovement::Start(int /*tick*/) {
    // The rotation turns the landing point around the origin, which fans out the shots of a
    // multi-cast.
    SetDirection((LandingPoint() - Data().OriginPos).Rotated(Data().MultiCastRotation));
    SetVelocity(Direction() / FlightTicks(Data()));
}

Vec2 ParabolicProjectileMovement::LandingPoint() const {
    if (target_.Type() == HeroTargetType::Direction) {
        return Data().OriginPos + Data().Direction * Constants::ProjectileParabolicMaxLength;
    }
    const IProjectileTarget* target = target_.TargetEntity();
    if (!target) return target_.TargetPos();
    // Where the target will be by then.
    const Fix64 y = target->Position().y + target->Velocity().y * target->Speed() * Data().Duration;
    // Only y is predicted, and not below the target's lowest place. From y 5, moving down at speed
    // 2 for 1.5 seconds, the landing y is 2.
    return {target->Position().x, Max(target->MinPositionY(), y)};
}

}  // namespace battle
