#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/simulation/data/match_type.h"
#include "protocol/data_stage_config.pb.h"

namespace server {

class RouteContext;

// The teams that a player has saved for the arena or the legends, each as the stage on which others fight it. Empty for
// players who have yet to save any.
std::vector<protos::DataStageConfig> GetDefence(RouteContext& context, const std::string& playerId,
                                                battle::MatchType matchType);
// Of all those teams together; 0 without them.
std::int32_t GetDefencePower(RouteContext& context, const std::string& playerId, battle::MatchType matchType);
// Of as many teams of the player's best heroes, whichever they have saved; 0 with too few heroes.
std::int32_t GetBestPower(RouteContext& context, const std::string& playerId, battle::MatchType matchType);

}  // namespace server
