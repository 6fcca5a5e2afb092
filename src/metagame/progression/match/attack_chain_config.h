#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The sequences in which heroes attack.
struct AttackChainConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
