#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// Every piece of gear and how it is enhanced.
struct MetagameGearConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
