#pragma once

#include <vector>

#include "battle/simulation/data/match_type.h"
#include "metagame/progression/match/match_result.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace server {

class RouteContext;

// The player has won a stage: moves them on in its mode, and returns what that pays.
std::vector<metagame::Reward> Advance(RouteContext& context, battle::MatchType matchType,
                                      const metagame::MetagameStagesConfig::StageConfig& stage,
                                      const metagame::MatchResult::MatchScore& score,
                                      const std::vector<metagame::BuffInfo>& buffs);
// They have lost it.
void FallBack(RouteContext& context, battle::MatchType matchType, const metagame::MatchResult::MatchScore& score);

}  // namespace server
