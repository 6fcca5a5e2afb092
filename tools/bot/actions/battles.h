#pragma once

#include "../player.h"

namespace bot {

// Whether a faction's tower is open today, and has a floor and a challenge left.
bool CanClimb(Player& player, battle::MatchType tower);
// These begin the battle, or return false when it isn't to be had.
bool RunThroughForest(Player& player, std::int32_t stageId);
bool HuntBoss(Player& player, const std::string& bossKey);

}  // namespace bot
