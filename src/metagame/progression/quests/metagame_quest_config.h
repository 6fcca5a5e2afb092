#pragma once

#include "battle/simulation/data/record.h"

namespace metagame {

// Quests, missions and their prizes.
struct MetagameQuestConfig {
    BATTLE_FIELDS()
};

}  // namespace metagame
