#pragma once

#include <cstdint>
#include <vector>

#include "battle/simulation/data/record.h"

namespace metagame {

// The rules of guilds.
struct MetagameGuildConfig {
    std::vector<std::int32_t> AllowedClubLevels;  // the first one opens the guilds

    BATTLE_FIELDS(AllowedClubLevels)
};

}  // namespace metagame
