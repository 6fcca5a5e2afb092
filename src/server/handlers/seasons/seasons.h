#pragma once

#include "metagame/economy/seasons/player_seasons.h"

namespace protos {
class DataSeasons;
}

namespace server {

class RouteContext;

// The player's running seasons, and those that ended with rewards in them.
protos::DataSeasons& GetSeasons(RouteContext& context);
protos::DataSeasons& GetEndedSeasons(RouteContext& context);
// Opens what the configuration brings and the player doesn't have, and closes what is over. Returns whether anything
// changed.
bool UpdateSeasons(RouteContext& context);

}  // namespace server
