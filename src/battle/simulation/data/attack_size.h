#pragma once

#include <cstddef>
#include <span>

#include "battle/simulation/data/attack_block_data.h"

namespace battle {

/// How many steps of a chain can run before one attack makes more projectiles than a battle can bear. Steps multiply:
/// each projectile of one may set off all of the next.
std::size_t CountBearableSteps(std::span<const int> blockIds, std::span<const AttackBlockData> blocks);

}  // namespace battle
