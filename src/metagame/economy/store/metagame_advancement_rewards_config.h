#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// Rewards for reaching chapters.
struct MetagameAdvancementRewardsConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
