#pragma once

#include <cstdint>
#include <string>

#include "metagame/economy/rewards/rewarding_client.h"

namespace metagame {

class MetagameSeasonsClient final : public RewardingClient {
public:
    using RewardingClient::RewardingClient;

    void SubscribeToRoutes() override;
    void OnLoggedIn() override { Refresh({}, {}); }
    void Dispose() override;

    void Refresh(SuccessCallback success, FailureCallback failure);
    engine::Task<Result<>> Refresh(engine::CancellationToken token);
    // Throws for a season that the cache doesn't hold.
    RewardsOutput CollectRewards(const std::string& kind, SuccessCallback success, FailureCallback failure);
    // Whether a season of that kind ended with rewards in it, and taking those. They reach the player even when nobody
    // waits for them any more.
    void CheckExpiredRewards(const std::string& kind, Callback<bool> success, FailureCallback failure);
    engine::Task<Result<RewardsOutput>> CollectExpiredRewards(const std::string& kind, engine::CancellationToken token);
    // Has the server make the product that sells an entry of a lane; gives its id.
    engine::Task<Result<std::string>> TryCreateSeasonStoreProduct(std::string kind, bool isPremiumLane,
                                                                  std::int32_t productIndex,
                                                                  engine::CancellationToken token);
};

}  // namespace metagame
