/*
 * Declares the client call that claims one purchase gift by its key and returns what was applied.
 */
#pragma once

#include <string>

#include "metagame/economy/rewards/rewarding_client.h"

namespace metagame {

class MetagamePurchaseGiftClient final : public RewardingClient {
public:
    using RewardingClient::RewardingClient;

    RewardsOutput ClaimPurchaseGift(const std::string& key, SuccessCallback success, FailureCallback failure);
};

}  // namespace metagame
