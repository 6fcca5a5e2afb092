#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "battle/simulation/data/match_type.h"

namespace protos {
class GetPublicPlayerProfileResponse;
}

namespace server {

class RouteContext;

// A player as everybody may see them, with the teams of these decks.
protos::GetPublicPlayerProfileResponse ShowPlayer(RouteContext& context, const std::string& playerId,
                                                  std::span<const std::string> deckKeys);
// What the player's team in a mode is worth.
std::int32_t GetTeamPower(RouteContext& context, const std::string& playerId, battle::MatchType matchType);

}  // namespace server
