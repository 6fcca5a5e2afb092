#pragma once

#include <string>

#include "metagame/economy/rewards/rewarding_client.h"

namespace metagame {

class MetagameRedemptionCodeClient final : public RewardingClient {
public:
    using RewardingClient::RewardingClient;

    // The server knows what a code holds. A refusal's message is the key of the text to show.
    engine::Task<Result<RewardsOutput>> ClaimRedemptionCode(std::string code);
};

}  // namespace metagame
