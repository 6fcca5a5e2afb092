#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/record.h"
#include "metagame/economy/currencies/currency.h"

namespace metagame {

// The summon of heroes of one faction: what another one costs, and in which order the factions take turns.
struct MetagameFactionSummonConfig {
    // After the last one, and after one that takes no turns, comes the first.
    std::string GetNextFaction(std::string_view faction) const;

    metagame::Currency Cost;
    std::vector<std::string> FactionSequence;
    FIELDS(Cost, FactionSequence)
};

}  // namespace metagame
