/*
 * Declares the client call that collects an offer's prizes and takes callbacks for the server's
 * success or failure.
 */
#pragma once

#include <string>

#include "metagame/economy/rewards/rewarding_client.h"

namespace metagame {

class MetagamePremiumClient final : public RewardingClient {
public:
    using RewardingClient::RewardingClient;

    RewardsOutput CollectRewards(const std::string& kind, SuccessCallback success, FailureCallback failure);
};

}  // namespace metagame
