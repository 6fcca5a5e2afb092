#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// How battles of each mode are set up.
struct MetagameMatchTypeParametersConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
