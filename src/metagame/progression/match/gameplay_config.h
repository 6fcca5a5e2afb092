#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// Figures that rule every battle.
struct GameplayConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
