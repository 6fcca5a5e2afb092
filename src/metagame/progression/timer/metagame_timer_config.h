#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The rules of the rewards that gather with time.
struct MetagameTimerConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
