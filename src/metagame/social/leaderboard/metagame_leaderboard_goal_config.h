#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// Goals that all players reach together.
struct MetagameLeaderboardGoalConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
