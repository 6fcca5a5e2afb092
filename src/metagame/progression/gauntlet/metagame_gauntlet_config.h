#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The gauntlet's phases and waves.
struct MetagameGauntletConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
