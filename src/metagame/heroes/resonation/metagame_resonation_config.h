#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// Size and price of the resonating crystal.
struct MetagameResonationConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
