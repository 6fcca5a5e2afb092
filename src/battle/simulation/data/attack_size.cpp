#include "battle/simulation/data/attack_size.h"

#include <algorithm>
#include <cstdint>

namespace battle {
namespace {

/// Far above every real attack.
constexpr int64_t MaxProjectilesPerAttack = 10000;

/// How often one cast of the block, with so many projectiles, may set off the next step.
int64_t CountFollowUps(const AttackBlockData& block, int64_t projectiles) {
    using enum AttackNextTriggerType;
    // One that is never stopped counts as going through a crowd.
    constexpr int crowd = 10;
    const int hits = block.Penetration < 0 ? crowd : std::clamp(block.Penetration, 1, crowd);
    int64_t followUps = HasAny(block.NextTrigger, OnCast) ? 1 : 0;
    for (const auto trigger : {OnStart, OnHit, OnHitWall, OnEnd, OnKill}) {
        if (HasAny(block.NextTrigger, trigger))
            followUps += projectiles * (trigger == OnHit || trigger == OnKill ? hits : 1);
    }
    return followUps;
}

}  // namespace

std::size_t CountBearableSteps(std::span<const int> blockIds, std::span<const AttackBlockData> blocks) {
    int64_t casts = 1;
    int64_t total = 0;
    for (std::size_t step = 0; step < blockIds.size(); ++step) {
        // A step without a block ends the attack.
        if (blockIds[step] < 0 || static_cast<std::size_t>(blockIds[step]) >= blocks.size()) break;
        const AttackBlockData& block = blocks[static_cast<std::size_t>(blockIds[step])];
        const int64_t projectiles = int64_t{std::max(block.MultiCast, 0)} * std::max(block.ReCast, 1);
        total += casts * projectiles;
        if (total > MaxProjectilesPerAttack) return step;
        casts *= CountFollowUps(block, projectiles);
    }
    return blockIds.size();
}

}  // namespace battle
