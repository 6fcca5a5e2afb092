#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The order and price of faction summons.
struct MetagameFactionSummonConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
