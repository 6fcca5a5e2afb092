#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The shapes of attacks.
struct AttackPatternConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
