#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The bosses that guilds fight.
struct MetagameGuildBossesConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
