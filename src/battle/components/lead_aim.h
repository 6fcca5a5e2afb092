#pragma once

#include "battle/simulation/math/vec2.h"

namespace battle {

/// The unit direction in which a projectile flying from `from` at `projectileSpeed` meets a target that walks straight
/// down at `targetSpeed`. A standing target, and one that the projectile cannot catch, is aimed at where it is now.
Vec2 AimAtWalkingDown(Vec2 from, Fix64 projectileSpeed, Vec2 target, Fix64 targetSpeed);

}  // namespace battle
