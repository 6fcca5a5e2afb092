#pragma once

#include <vector>

#include "metagame/economy/rewards/reward.h"

namespace protos {
class Content;
}

namespace metagame {

// What a product of the store holds, as rewards and back: currencies first, then everything else. Things that the game
// doesn't understand are left out.
std::vector<Reward> ToRewards(const protos::Content& content);
protos::Content ToContent(const std::vector<Reward>& rewards);

}  // namespace metagame
