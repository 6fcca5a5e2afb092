#pragma once

#include <vector>

#include "metagame/economy/rewards/reward.h"

namespace server {

class RouteContext;

// The gear in a chest that a player gets: random pieces of a tier, or a whole set. Other chests are empty.
std::vector<metagame::Reward> OpenChest(RouteContext& context, const metagame::Reward& chest);

}  // namespace server
