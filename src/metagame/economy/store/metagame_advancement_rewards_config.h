#pragma once

#include <cstdint>
#include <vector>

#include "metagame/economy/rewards/reward.h"

namespace metagame {

// The offer that pays for reaching chapters of the campaign.
struct MetagameAdvancementRewardsConfig {
    struct AdvancementReward {
        std::int32_t Chapter = 0;  // collected once the player is past it
        metagame::Reward Reward;
        FIELDS(Chapter, Reward)
    };

    std::int32_t OfferValue = 0;
    std::int32_t OfferTotal = 0;
    std::vector<AdvancementReward> Rewards;

    FIELDS(OfferValue, OfferTotal, Rewards)
};

}  // namespace metagame
