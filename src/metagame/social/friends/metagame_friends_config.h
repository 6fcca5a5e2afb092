#pragma once

#include <cstdint>

#include "base/record.h"
#include "metagame/economy/rewards/reward.h"

namespace metagame {

// Limits of friends and their gifts.
struct MetagameFriendsConfig {
    Reward CollectReward;  // what a gift holds
    std::int32_t ExpireOldRequestsDays = 0;
    std::int32_t SendGiftsDailyLimit = 0;
    std::int32_t ReceiveGiftsDailyLimit = 0;
    std::int32_t MaxFriendsAllowed = 0;
    std::int32_t MaxRequestsAllowed = 0;
    FIELDS(CollectReward, ExpireOldRequestsDays, SendGiftsDailyLimit, ReceiveGiftsDailyLimit, MaxFriendsAllowed,
           MaxRequestsAllowed)
};

}  // namespace metagame
