#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// Every hero and enemy, tiers, costs and summons.
struct MetagameHeroConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
