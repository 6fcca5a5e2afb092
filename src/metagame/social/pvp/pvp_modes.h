#pragma once

#include <cstdint>

#include "battle/simulation/data/match_type.h"

namespace metagame {

// In the arena one team fights one; the legends are a row of battles, each with teams of its own.
constexpr std::int32_t GetPvPTeamCount(battle::MatchType matchType) {
    return matchType == battle::MatchType::PvpLegends ? 3 : 1;
}

}  // namespace metagame
