#include "battle/components/lead_aim.h"

#include "battle/simulation/math/quadratic.h"

namespace battle {

Vec2 AimAtWalkingDown(Vec2 from, Fix64 projectileSpeed, Vec2 target, Fix64 targetSpeed) {
    Vec2 aim = target;
    if (targetSpeed != Fix64::Zero) {
        // The target walks down by s while the projectile covers k * s.
        const Fix64 k = projectileSpeed / targetSpeed;
        const Vec2 distance = target - from;
        if (const auto roots = SolveQuadratic(1 - k * k, -2 * distance.y, distance.MagnitudeSqr())) {
            aim.y -= Max(roots->first, roots->second);
        }
    }
    return (aim - from).Normalized();
}

}  // namespace battle
