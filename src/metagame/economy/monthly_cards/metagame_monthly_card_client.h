#pragma once

#include <string>

#include "metagame/economy/rewards/rewarding_client.h"

namespace metagame {

class MetagameMonthlyCardClient final : public RewardingClient {
public:
    using RewardingClient::RewardingClient;

    // After a card was bought. Ends without a fault also when the server refuses; then the failure is told.
    engine::Task<> RefreshMonthlyCards(SuccessCallback success, FailureCallback failure);
    // Sends nothing and calls nobody when there is nothing to collect.
    RewardsOutput CollectDailyRewards(const std::string& cardKey, SuccessCallback success, FailureCallback failure);
};

}  // namespace metagame
