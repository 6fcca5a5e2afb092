#pragma once

#include <string>

#include "battle/simulation/data/match_type.h"
#include "protocol/data_faction_tower.pb.h"

namespace server {

class RouteContext;

// The player's place in a faction's tower, with the challenges of today.
protos::DataFactionTower& GetFactionTower(RouteContext& context, const std::string& faction);
// Refuses battles in a faction's tower on days when it is closed.
void RequireOpenTower(RouteContext& context, battle::MatchType matchType);

}  // namespace server
