/*
 * Steps through the faction sequence as a ring: in a, b, c, after b comes c, and after c or an
 * unlisted name comes a.
 */
#include "metagame/heroes/summon/metagame_faction_summon_config.h"

#include <algorithm>

#include "metagame/framework/config/configuration.h"

namespace metagame {

std::string MetagameFactionSummonConfig::GetNextFaction(std::string_view faction) const {
    if (FactionSequence.empty()) return {};
    const auto current = std::ranges::find(FactionSequence, faction);
    // The test for end() comes first, as nothing may be added to end().
    const bool isLast = current == FactionSequence.end() || current + 1 == FactionSequence.end();
    return isLast ? FactionSequence.front() : *(current + 1);
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameFactionSummonConfig>;
