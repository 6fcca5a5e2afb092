#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "metagame/economy/rewards/rewarding_client.h"

namespace protos {
class DataBounty;
}

namespace metagame {

class Hero;

class MetagameBountyClient final : public RewardingClient {
public:
    using RewardingClient::RewardingClient;
    using Heroes = std::vector<std::shared_ptr<Hero>>;

    void GetBounties(SuccessCallback success, FailureCallback failure);
    // Pays for a new board.
    void ForceRefresh(SuccessCallback success, FailureCallback failure);
    // Sends heroes away, by the ids of the slots.
    void DispatchHeroes(const base::OrderedMap<std::string, Heroes>& heroesBySlot, SuccessCallback success,
                        FailureCallback failure);
    void DispatchHeroes(const std::string& slotId, const Heroes& heroes, SuccessCallback success,
                        FailureCallback failure);
    RewardsOutput CollectRewards(const std::vector<std::string>& slotIds, SuccessCallback success,
                                 FailureCallback failure);

private:
    std::function<void(const protos::DataBounty&)> ThenFillBoard(SuccessCallback success);
};

}  // namespace metagame
