#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// What each time consumable is worth.
struct MetagameTimeConsumableConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
