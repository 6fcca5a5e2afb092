#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The seasons.
struct MetagameSeasonsConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
