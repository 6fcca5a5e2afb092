#pragma once

#include <string>
#include <vector>

#include "battle/simulation/data/record.h"

namespace metagame {

// The chests that stand along the king's road, one for each of its prizes.
struct MetagameKingsRoadConfig {
    struct KingsRoadItemConfig {
        std::string ChestKey;
        BATTLE_FIELDS(ChestKey)
    };

    std::vector<KingsRoadItemConfig> Items;
    BATTLE_FIELDS(Items)
};

}  // namespace metagame
