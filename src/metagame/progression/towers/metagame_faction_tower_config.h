#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The rules of the factions' towers.
struct MetagameFactionTowerConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
