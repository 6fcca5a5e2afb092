#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "metagame/economy/rewards/reward_applier.h"
#include "metagame/framework/metagame_client.h"
#include "metagame/social/friends/friends.h"

namespace metagame {

// Friends, requests and gifts. Calls change nothing in the cache but what came of a request for friendship: screens ask
// for the list again, or change the entries that they show. Any callback may be empty; what failed is told by its code
// and, for Error::Explained, the message to show.
class MetagameFriendsClient final : public MetagameClient {
public:
    using FailureCallback = Callback<const std::string& /*code*/, const std::string& /*message*/>;
    using FriendsCallback = Callback<const FriendList&>;
    using IdsCallback = Callback<const std::vector<std::string>& /*playerIds*/>;

    explicit MetagameFriendsClient(MetagameProvider& provider);

    void SubscribeToRoutes() override;
    void OnLoggedIn() override { GetFriends({}, {}); }
    void OnNewDay() override { OnLoggedIn(); }

    void GetFriends(Callback<const std::shared_ptr<Friends>&> success, FailureCallback failure);
    // An empty name asks for recommendations; "#" may stand before an id.
    void SearchPlayersByName(std::string name, FriendsCallback success, FailureCallback failure);
    // How far friends have come in a mode, such as "campaign". Callers who ask at the same time share one request.
    void GetFriendsProgress(const std::string& progressKey, FriendsCallback success, FailureCallback failure);

    // Some agree at once: whoever had asked too, and the clubs of the house.
    void RequestFriendship(const std::string& playerId, SuccessCallback success, FailureCallback failure);
    void ApproveFriendship(const std::string& playerId, SuccessCallback success, FailureCallback failure);
    void DenyFriendship(const std::string& playerId, SuccessCallback success, FailureCallback failure);
    void DeleteFriendship(const std::string& playerId, SuccessCallback success, FailureCallback failure);
    void BlockFriend(const std::string& playerId, SuccessCallback success, FailureCallback failure);
    void UnblockFriend(const std::string& playerId, SuccessCallback success, FailureCallback failure);
    // Tell whose requests were answered.
    void ApproveAllFriendship(IdsCallback success, FailureCallback failure);
    void DenyAllFriendship(IdsCallback success, FailureCallback failure);

    void SendGift(const std::string& playerId, SuccessCallback success, FailureCallback failure);
    // The player has what the gift holds at once.
    RewardsOutput CollectGift(const std::string& playerId, SuccessCallback success, FailureCallback failure);
    // All that can be sent and collected today, so many of each by the caller's count.
    RewardsOutput SendAndCollectGift(std::int32_t collected, std::int32_t sendCount, SuccessCallback success,
                                     FailureCallback failure);

private:
    struct RequestCallback {
        FriendsCallback Success;
        FailureCallback Failure;
    };

    template <class Route, class Report>
    void Operate(const Report& report, const std::string& playerId, AnswerHandler<typename Route::Answer> success,
                 FailureCallback failure);
    template <class Route>
    void AnswerAll(IdsCallback success, FailureCallback failure);
    template <class Route>
    RewardsOutput Collect(std::int32_t gifts, const typename Route::Args& args, SuccessCallback success,
                          FailureCallback failure);
    void Correct(const RewardsOutput& shown, const std::vector<Reward>& granted);
    std::int32_t GetTotal() const;
    void PendingAction(std::int32_t source);

    RewardApplier rewardApplier_;
    std::vector<RequestCallback> progressCallbacks_;  // of those who wait for the same answer
};

}  // namespace metagame
