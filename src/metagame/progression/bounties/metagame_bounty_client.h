/*
 * Offers the bounty board's server actions to callers, each with callbacks for success and
 * failure, and keeps to itself how a board that comes with an answer is taken over.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "metagame/economy/rewards/rewarding_client.h"

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}
namespace protos {
class DataBountySlot;
}

namespace metagame {

// Named by reference or pointer here, so a declaration is enough.
class AnsweredState;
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
    // Returns what was applied locally. Slots not ready to collect bring nothing, and an id that
    // isn't on the board throws.
    RewardsOutput CollectRewards(const std::vector<std::string>& slotIds, SuccessCallback success,
                                 FailureCallback failure);

private:
    void TakeBoard(const AnsweredState& state, const google::protobuf::RepeatedPtrField<protos::DataBountySlot>& slots);

    // Set while a fetch begun by TakeBoard is under way, so that another outdated answer doesn't
    // start a second.
    bool isBoardDue_ = false;
};

}  // namespace metagame
