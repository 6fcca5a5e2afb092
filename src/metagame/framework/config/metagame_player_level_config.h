#pragma once

#include <cstdint>
#include <vector>

#include "metagame/economy/rewards/reward.h"

namespace metagame {

// The club's levels.
struct MetagamePlayerLevelConfig {
    std::int32_t GetLevel(std::int64_t exp) const;
    // The experience at which a level is left; that of the first or last one for levels beyond the table.
    std::int64_t GetUpgradeExp(std::int32_t level) const;

    std::vector<std::int32_t> Levels;
    std::vector<std::int64_t> UpgradeExps;  // beside each level, where it is left
    Reward LevelUpReward;                   // for each level gained

    FIELDS(Levels, UpgradeExps, LevelUpReward)
};

}  // namespace metagame
