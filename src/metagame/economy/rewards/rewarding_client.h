#pragma once

#include <string_view>
#include <utility>
#include <vector>

#include "metagame/economy/rewards/reward_applier.h"
#include "metagame/framework/metagame_client.h"

namespace metagame {

// A client whose calls bring rewards that are known beforehand: the player has them at once, the server's answer only
// puts its own ids in place.
//
//     return Collect<routes::SeasonsCollectRewards>(cache.OptCollectRewards(kind), origin, args, success, failure);
class RewardingClient : public MetagameClient {
public:
    explicit RewardingClient(MetagameProvider& provider) : MetagameClient(provider), rewards_(provider) {}

protected:
    RewardApplier& Rewards() { return rewards_; }

    template <protocol::RequestRoute Route>
    RewardsOutput Collect(std::vector<Reward> rewards, std::string_view origin, const typename Route::Args& args,
                          SuccessCallback success, FailureCallback failure, bool applyAvailabilityChecker = true) {
        RewardsOutput output = rewards_.ApplyRewards(std::move(rewards), origin, true, applyAvailabilityChecker);
        SendCollected<Route>(output, args, std::move(success), std::move(failure));
        return output;
    }
    // Tells the server of rewards that the player has already.
    template <protocol::RequestRoute Route>
    void SendCollected(const RewardsOutput& output, const typename Route::Args& args, SuccessCallback success,
                       FailureCallback failure) {
        Request<Route>(
            args,
            [this, delivered = output.Delivered, success = std::move(success)](const typename Route::Answer& answer) {
                rewards_.SyncRewards(delivered, ToRewards(answer.rewards()));
                if (success) success();
            },
            std::move(failure));
    }

private:
    RewardApplier rewards_;
};

}  // namespace metagame
