#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// The rules of guilds.
struct MetagameGuildConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
