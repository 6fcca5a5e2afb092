#pragma once

#include <string>
#include <utility>

#include "metagame/economy/rewards/rewarding_client.h"

namespace protos {
class CollectRewardsResponse;
class DataTimer;
}  // namespace protos

namespace metagame {

// Brings the idle rewards in. Unlike others, they are had when the server has answered.
class MetagameTimerClient final : public RewardingClient {
public:
    using RewardingClient::RewardingClient;

    // Ends with the server's message when it refuses. The token only ends the wait.
    engine::Task<Result<RewardsOutput>> CollectRewards(engine::CancellationToken token = {});
    engine::Task<Result<RewardsOutput>> CollectFastRewards(engine::CancellationToken token = {});
    // Brings the rewards on show up to date.
    void RefreshTimer(SuccessCallback success, FailureCallback failure);
    // Whether the server's state is what the game shows, and the first difference.
    std::pair<bool, std::string> CompareDataTimer(const protos::DataTimer& server) const;

private:
    // The answer's balances count only when the player has done nothing since the request: they don't know of it.
    RewardsOutput TakeOver(const protos::CollectRewardsResponse& answer, const std::string& rewardsOrigin,
                           const std::string& balancesOrigin, int requestsMade, std::int64_t price);
};

}  // namespace metagame
