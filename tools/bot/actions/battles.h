#pragma once

#include "../player.h"

namespace bot {

// Whether a faction's tower is open today, and has a floor and a challenge left.
bool CanClimb(Player& player, battle::MatchType tower);

}  // namespace bot
