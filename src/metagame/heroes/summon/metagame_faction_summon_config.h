#pragma once

#include <string>
#include <vector>

#include "battle/simulation/data/record.h"
#include "metagame/economy/currencies/currency.h"

namespace metagame {

// The summon of heroes of one faction: what another one costs, and in which order the factions take turns.
struct MetagameFactionSummonConfig {
    metagame::Currency Cost;
    std::vector<std::string> FactionSequence;
    BATTLE_FIELDS(Cost, FactionSequence)
};

}  // namespace metagame
