#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The buffs to choose from in a run.
struct GameplayBuffsConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
