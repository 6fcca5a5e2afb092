#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The prizes on the king's road.
struct MetagameKingsRoadConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
