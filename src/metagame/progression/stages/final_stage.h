#pragma once

#include <cstdint>
#include <string>

#include "battle/simulation/data/match_type.h"

namespace metagame {

// What a player has accomplished who has won a mode's last stage: no later stage shows it. It can be won again, but pays
// once. Should the content grow, the new last stage has a name of its own.
inline std::string GetFinalStageAccomplishment(battle::MatchType matchType, std::int32_t stageId) {
    return base::ToText(matchType) + "_" + std::to_string(stageId);
}

}  // namespace metagame
