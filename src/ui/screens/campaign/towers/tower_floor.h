#pragma once

#include <string>

#include "battle/simulation/data/match_type.h"

namespace metagame {
class MetagameProvider;
}

namespace ui {

// The floor that the player has to win next; 0 when the whole tower is won.
int GetNextFloor(const metagame::MetagameProvider& provider, battle::MatchType tower);
std::string GetFloorText(int nextFloor);

}  // namespace ui
