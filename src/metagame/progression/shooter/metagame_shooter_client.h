#pragma once

#include <cstdint>

#include "metagame/economy/rewards/rewarding_client.h"

namespace metagame {

class MetagameShooterClient final : public RewardingClient {
public:
    using RewardingClient::RewardingClient;

    // The stage whose battle begins.
    engine::Task<Result<>> SetPlayingShooterStage(std::int32_t stageId);
    // Everything that the stars have earned so far.
    RewardsOutput CollectStarRewards(SuccessCallback success, FailureCallback failure);
};

}  // namespace metagame
