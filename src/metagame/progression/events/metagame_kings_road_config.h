#pragma once

#include <string>
#include <vector>

#include "base/record.h"

namespace metagame {

// The chests that stand along the king's road, one for each of its prizes.
struct MetagameKingsRoadConfig {
    struct KingsRoadItemConfig {
        std::string ChestKey;
        FIELDS(ChestKey)
    };

    std::vector<KingsRoadItemConfig> Items;
    FIELDS(Items)
};

}  // namespace metagame
