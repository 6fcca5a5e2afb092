#pragma once

#include "battle/simulation/core/projectile_target.h"
#include "battle/simulation/data/attack_types.h"

namespace battle {

/// Whether a target type picks the best of several targets.
bool RanksTargets(AttackTargetType type);
/// Whether `target` beats the best one found so far. Distances count from `from`; at a tie the earlier target stays.
bool IsBetterTarget(AttackTargetType type, const IProjectileTarget& target, const IProjectileTarget& best, Vec2 from);

}  // namespace battle
