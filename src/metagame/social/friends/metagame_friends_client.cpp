/*
 * Sends the player's friend and gift actions to the server and brings answers and pushes back into
 * the cache. Operations on one player share a path that reports to analytics, sends the player's
 * id and hands the outcome to the caller's callbacks. Collecting works the other way round:
 * rewards are applied at once, and the server's answer or refusal then corrects what was shown.
 * Requests for progress are gathered in a queue, so that one answer serves everybody in it.
 */
#include "metagame/social/friends/metagame_friends_client.h"

#include <algorithm>
#include <utility>

#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/social/friends/metagame_friends_cache.h"
#include "metagame/social/friends/metagame_friends_config.h"
#include "metagame/social/mailbox/metagame_mailbox_client.h"
#include "protocol/base.pb.h"
#include "protocol/friend_operation.pb.h"
#include "protocol/get_friends.pb.h"
#include "protocol/get_friends_progress.pb.h"
#include "protocol/online_status.pb.h"
#include "protocol/reward.pb.h"
#include "protocol/routes/friends.h"
#include "protocol/search_friends.pb.h"

namespace metagame {

using analytics::AnalyticsWrapper;

namespace {

// What the server tells of.
constexpr std::int32_t SendGiftSource = 1;
constexpr std::int32_t FriendRequestSource = 2;
constexpr std::int32_t ListChangedSource = 3;

constexpr std::string_view GiftOrigin = "FriendshipItemRewards";
constexpr std::string_view GiftStep = "send_friend_gift_n_times";

// Adapts a callback of code and message to the handler that requests take. With an empty callback
// the failure passes silently.
FailureHandler Tell(MetagameFriendsClient::FailureCallback failure) {
    return [failure = std::move(failure)](const MetagameError& error) {
        if (failure) failure(error.Code, error.Msg);
    };
}

// A step of a quest can't be taken back, so gifts count once the server has taken them.
SuccessCallback CountingGifts(MetagameProvider& provider, std::int32_t sent, SuccessCallback success) {
    // The provider is held by reference, so it must outlive the request. A batch that collected
    // gifts but sent none has 0 here and moves no quest.
    return Unguarded([&provider, sent, success = std::move(success)] {
        if (sent > 0) provider.QuestCache().OptNotifyStep(GiftStep, sent);
        if (success) success();
    });
}

}  // namespace

MetagameFriendsClient::MetagameFriendsClient(MetagameProvider& provider)
    : MetagameClient(provider), rewardApplier_(provider) {}

void MetagameFriendsClient::SubscribeToRoutes() {
    Subscribe<routes::PendingFriendsAction>([this](const protos::DefaultPush& push) { PendingAction(push.value()); });
    Subscribe<routes::FriendsOnlineStatusUpdated>([this](const protos::OnlineStatusPush& push) {
        // The number is cast as it stands, so OnlineStatus must be numbered as in the server's
        // push.
        Provider().FriendsCache().OnlineStatusUpdated(push.playerid(), static_cast<OnlineStatus>(push.status()));
    });
}

std::int32_t MetagameFriendsClient::GetTotal() const {
    return Provider().FriendsCache().GetTotalFriends();
}

// A source other than the three named above changes nothing.
void MetagameFriendsClient::PendingAction(std::int32_t source) {
    MetagameFriendsCache& cache = Provider().FriendsCache();
    if (source == FriendRequestSource) cache.UpdatePendingCache(true);
    // Before the first list the cache answers true here, so a gift that arrives early is shown as
    // waiting.
    if (source == SendGiftSource) cache.UpdatePendingCache(cache.ReceiveLimitNotReached());
    // Only the source is known, not what changed, so the whole list is fetched. Storing it
    // recomputes the pending flag and notifies observers.
    if (source == ListChangedSource) GetFriends({}, {});
}

void MetagameFriendsClient::GetFriends(Callback<const std::shared_ptr<Friends>&> success, FailureCallback failure) {
    Refresh<routes::GetFriends>(
        protos::DefaultArgs(),
        [this, success = std::move(success)](const protos::GetFriendsResponse& answer) {
            const auto friends = std::make_shared<Friends>(answer.datafriends());
            // Stored before the callback, so a screen that reads the cache there finds the new
            // list, and GetTotal() afterwards counts it.
            Provider().FriendsCache().UpdateFriendsCache(friends);
            if (success) success(friends);
            AnalyticsWrapper::FetchFriendsSuccess(GetTotal());
        },
        [failure = std::move(failure)](const MetagameError& error) {
            if (failure) failure(error.Code, error.Msg);
            AnalyticsWrapper::FetchFriendsFail();
        });
}

void MetagameFriendsClient::SearchPlayersByName(std::string name, FriendsCallback success, FailureCallback failure) {
    // "#12" becomes "12", while a lone "#" stays, since erasing it would leave the empty name that
    // asks for recommendations.
    if (name.size() > 1 && name.front() == '#') name.erase(0, 1);
    protos::SearchFriendsArgs args;
    args.set_name(name);
    RequestOffQueue<routes::SearchPlayersByName>(
        args,
        [this, name, success = std::move(success)](const protos::SearchFriendsResponse& answer) {
            // Results go to the caller alone and don't enter the cache, so the total reported next
            // is still that of the player's own list.
            if (success) success(ToFriends(answer.friends()));
            AnalyticsWrapper::SearchFriend(name, answer.friends_size(), GetTotal());
        },
        Tell(std::move(failure)));
}

void MetagameFriendsClient::GetFriendsProgress(const std::string& progressKey, FriendsCallback success,
                                               FailureCallback failure) {
    progressCallbacks_.push_back({std::move(success), std::move(failure)});
    // The caller is queued before anything else, so a cached answer and a fresh one reach it the
    // same way. More than one in the queue means that a request is already on its way, and this
    // caller waits for its outcome.
    if (progressCallbacks_.size() > 1) return;

    // Who asks again when called back begins a new round.
    const auto succeed = [this](const FriendList& friends) {
        // The exchange empties the member before the first callback runs. Otherwise a callback
        // that asks again would append to the vector being walked, which can invalidate the loop's
        // iterators.
        for (const RequestCallback& caller : std::exchange(progressCallbacks_, {})) {
            if (caller.Success) caller.Success(friends);
        }
    };
    MetagameFriendsCache& cache = Provider().FriendsCache();
    // A recent answer is given from the cache before this method returns, without those whom the
    // current list no longer shows as approved. Callers must be ready for a callback during their
    // own call.
    if (!cache.ShouldRefreshProgress(progressKey)) {
        cache.NotifyObservers();
        return succeed(cache.GetFriendsProgress(progressKey));
    }
    protos::GetFriendsProgressArgs args;
    args.set_progresskey(progressKey);
    RequestOffQueue<routes::GetFriendsProgress>(
        args,
        [this, progressKey, succeed](const protos::GetFriendsProgressResponse& answer) {
            FriendList friends = ToFriends(answer.friends());
            // Callers are served first, because the move in the next step gives the entries away
            // to the cache.
            succeed(friends);
            Provider().FriendsCache().UpdateProgressCache(progressKey, std::move(friends));
        },
        [this](const MetagameError& error) {
            // A failure has to empty the queue as well: with an old caller left in it, the next
            // one would take a request to be on its way and send none.
            for (const RequestCallback& caller : std::exchange(progressCallbacks_, {})) {
                if (caller.Failure) caller.Failure(error.Code, error.Msg);
            }
        });
}

// Shared by the operations that concern one player. The event is reported as the player acts,
// whatever the server says later, and with the total as it was before the change.
template <class Route, class Report>
void MetagameFriendsClient::Operate(const Report& report, const std::string& playerId,
                                    AnswerHandler<typename Route::Answer> success, FailureCallback failure) {
    report(playerId, GetTotal());
    protos::FriendOperationArgs args;
    args.set_publicid(playerId);
    RequestOffQueue<Route>(args, std::move(success), Tell(std::move(failure)));
}

void MetagameFriendsClient::RequestFriendship(const std::string& playerId, SuccessCallback success,
                                              FailureCallback failure) {
    Operate<routes::RequestFriendship>(
        AnalyticsWrapper::FriendRequest, playerId,
        [this, playerId, success = std::move(success)](const protos::GetFriendsResponse& answer) {
            // The entry takes its status from the answer, so an approval that came at once shows
            // without another request. It is merged before the callback, which can then read it
            // from the cache.
            Provider().FriendsCache().UpdateFriend(playerId, std::make_shared<Friends>(answer.datafriends()));
            if (success) success();
        },
        std::move(failure));
}

// Unlike RequestFriendship(), this and the operations below pass the outcome straight to the
// caller. Until a new list arrives, OptSetStatus() in the cache is the way to show the change.
void MetagameFriendsClient::ApproveFriendship(const std::string& playerId, SuccessCallback success,
                                              FailureCallback failure) {
    Operate<routes::ApproveFriendship>(AnalyticsWrapper::FriendApprove, playerId, std::move(success),
                                       std::move(failure));
}

void MetagameFriendsClient::DenyFriendship(const std::string& playerId, SuccessCallback success,
                                           FailureCallback failure) {
    Operate<routes::DenyFriendship>(AnalyticsWrapper::FriendDeny, playerId, std::move(success), std::move(failure));
}

void MetagameFriendsClient::DeleteFriendship(const std::string& playerId, SuccessCallback success,
                                             FailureCallback failure) {
    Operate<routes::DeleteFriendship>(AnalyticsWrapper::FriendRemove, playerId, std::move(success), std::move(failure));
}

void MetagameFriendsClient::BlockFriend(const std::string& playerId, SuccessCallback success, FailureCallback failure) {
    Operate<routes::BlockFriend>(AnalyticsWrapper::FriendBlock, playerId, std::move(success), std::move(failure));
}

void MetagameFriendsClient::UnblockFriend(const std::string& playerId, SuccessCallback success,
                                          FailureCallback failure) {
    Operate<routes::UnblockFriend>(AnalyticsWrapper::FriendUnblock, playerId, std::move(success), std::move(failure));
}

void MetagameFriendsClient::SendGift(const std::string& playerId, SuccessCallback success, FailureCallback failure) {
    // The quest step is counted ahead of the caller's callback, and not at all on failure.
    // LastSent and SentGifts are left to the caller.
    Operate<routes::SendGift>(AnalyticsWrapper::SendGift, playerId, CountingGifts(Provider(), 1, std::move(success)),
                              std::move(failure));
}

template <class Route>
void MetagameFriendsClient::AnswerAll(IdsCallback success, FailureCallback failure) {
    RequestOffQueue<Route>(
        protos::DefaultArgs(),
        [success = std::move(success)](const protos::FriendsBatchResponse& answer) {
            // The ids are copied out of the message into a vector that lives as long as the call;
            // a callback that needs them later takes a copy.
            if (success) success({answer.friendsids().begin(), answer.friendsids().end()});
        },
        Tell(std::move(failure)));
}

void MetagameFriendsClient::ApproveAllFriendship(IdsCallback success, FailureCallback failure) {
    // Counted before the request goes out, while those who asked still stand as Pending in the
    // cache.
    AnalyticsWrapper::FriendApproveAll(Provider().FriendsCache().CountByStatus(FriendshipStatus::Pending), GetTotal());
    AnswerAll<routes::ApproveAllFriendship>(std::move(success), std::move(failure));
}

void MetagameFriendsClient::DenyAllFriendship(IdsCallback success, FailureCallback failure) {
    AnalyticsWrapper::FriendDenyAll(Provider().FriendsCache().CountByStatus(FriendshipStatus::Pending), GetTotal());
    AnswerAll<routes::DenyAllFriendship>(std::move(success), std::move(failure));
}

template <class Route>
RewardsOutput MetagameFriendsClient::Collect(std::int32_t gifts, const typename Route::Args& args,
                                             SuccessCallback success, FailureCallback failure) {
    const Reward& gift = Provider().ConfigCache().FriendsConfig().CollectReward;
    // Three gifts become three copies of the configured reward. The max guards the cast: -1 turned
    // into an unsigned size would ask for an enormous vector.
    RewardsOutput output = rewardApplier_.ApplyRewards(
        std::vector<Reward>(static_cast<std::size_t>(std::max(gifts, 0)), gift), GiftOrigin, true);
    RequestOffQueue<Route>(
        args,
        [this, output, success = std::move(success)](const protos::RewardsResponse& answer) {
            const std::vector<Reward> granted = ToRewards(answer.rewards());
            // Syncing and correcting come before the callback, so that it finds the settled
            // balance.
            rewardApplier_.SyncRewards(output.Delivered, granted);
            Correct(output, granted);
            if (success) success();
        },
        [this, output, failure = std::move(failure)](const MetagameError& error) {
            // An empty grant stands for the refusal: whatever currency was delivered in advance is
            // taken back.
            Correct(output, {});
            if (failure) failure(error.Code, error.Msg);
        });
    return output;
}

// The server may refuse, or know of a gift that the list doesn't show yet.
void MetagameFriendsClient::Correct(const RewardsOutput& shown, const std::vector<Reward>& granted) {
    const Reward& gift = Provider().ConfigCache().FriendsConfig().CollectReward;
    // Only currency is evened out by amount; a gift of another category stays as it was applied.
    if (gift.Category != Categories::Currency) return;
    const auto sum = [](const std::vector<Reward>& rewards) {
        std::int64_t amount = 0;
        for (const Reward& reward : rewards) amount += reward.Amount;
        return amount;
    };
    // Say three gifts of 10 were shown as 20 delivered and 10 mailed. A grant of 30 leaves 10
    // missing, which the mail covers, so nothing happens. A refusal makes missing -20: 20 are
    // spent and the mailbox is fetched. A grant of 40 makes 20 missing, 10 more than was mailed,
    // and those 10 are earned.
    const std::int64_t mailed = sum(shown.Mailed), missing = sum(granted) - sum(shown.Delivered);
    if (missing < 0) Provider().CurrenciesCache().SpendCurrency({gift.Type, -missing}, {});
    // The mailed part is subtracted because it was already shown as a letter; earning it here too
    // would count it twice.
    if (missing > mailed) Provider().CurrenciesCache().EarnCurrency({gift.Type, missing - mailed}, GiftOrigin);
    // Letters come from the server as they are.
    if (mailed > std::max<std::int64_t>(missing, 0)) Provider().MailboxClient().GetAllValid({}, {});
}

RewardsOutput MetagameFriendsClient::CollectGift(const std::string& playerId, SuccessCallback success,
                                                 FailureCallback failure) {
    AnalyticsWrapper::ReceiveGift(playerId, GetTotal());
    protos::FriendOperationArgs args;
    args.set_publicid(playerId);
    return Collect<routes::CollectGift>(1, args, std::move(success), std::move(failure));
}

RewardsOutput MetagameFriendsClient::SendAndCollectGift(std::int32_t collected, std::int32_t sendCount,
                                                        SuccessCallback success, FailureCallback failure) {
    AnalyticsWrapper::SendAndReceiveGiftAll(sendCount, collected, GetTotal());
    // The request names nobody and carries no counts; the caller's numbers serve the advance
    // rewards, the report and the quest. On success the balance is corrected first, then the quest
    // moves by sendCount, then the caller is told.
    return Collect<routes::SendAndCollectGifts>(
        collected, protos::DefaultArgs(), CountingGifts(Provider(), sendCount, std::move(success)), std::move(failure));
}

}  // namespace metagame
