#pragma once

#include <vector>

#include "metagame/economy/rewards/reward.h"
#include "modules/content/content.h"

namespace metagame {

// What a product of the store holds, as rewards and back: currencies first, then everything else. Things that the game
// doesn't understand are left out.
std::vector<Reward> GetRewards(const modules::content::Content& content);
modules::content::Content ToContent(const std::vector<Reward>& rewards);
modules::content::Item ToContentItem(const Reward& reward);

}  // namespace metagame
