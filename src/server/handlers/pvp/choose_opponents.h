#pragma once

#include <vector>

#include "battle/simulation/data/match_type.h"
#include "server/scoreboard.h"

namespace server {

class Ladder;
class RouteContext;

// Five clubs for the player to choose from, the highest score first: two that they can beat, at least one that somebody
// plays, and otherwise those about as strong as they are. Each look brings others.
std::vector<Scoreboard::Entry> ChooseOpponents(RouteContext& context, battle::MatchType matchType,
                                               const Ladder& ladder);

}  // namespace server
