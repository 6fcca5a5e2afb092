#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "metagame/economy/rewards/rewards_output.h"

namespace metagame {

class MetagameProvider;

// Brings rewards to the player: into the caches of currencies, heroes, gear, seasons and all others.
//
// Optimistic: the client has worked the rewards out itself and gives them at once; heroes and gear have provisional ids
// until SyncRewards() has the server's answer. Otherwise the rewards are what the server says it gave.
class RewardApplier {
public:
    explicit RewardApplier(MetagameProvider& provider) : provider_(provider) {}

    // `origin` is the cause that analytics is told; without one it is told nothing. The availability checker leaves out
    // currencies that no event drops at the moment; what was paid for comes without it.
    RewardsOutput ApplyRewards(std::vector<Reward> rewards, std::string_view origin, bool isOptimistic,
                               bool applyAvailabilityChecker = true);
    // The server has answered. What ApplyRewards() has delivered gets the server's ids and stays whatever the player has
    // made of it since; what the server didn't give goes, and what else it gave comes.
    void SyncRewards(const std::vector<Reward>& delivered, std::vector<Reward> granted);
    // What was promised and not delivered is in the mailbox; shows it there.
    RewardsOutput SyncMailedRewards(const RewardsOutput& output, const std::vector<Reward>& promised);

private:
    void Settle(const Reward& delivered, const Reward& granted);
    void TakeBack(const std::vector<std::string>& ids);

    MetagameProvider& provider_;
};

}  // namespace metagame
