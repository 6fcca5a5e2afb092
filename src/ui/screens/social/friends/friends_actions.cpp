/*
 * Carries out what a player can do with friends here: collect a gift, send one, do both for the
 * whole list, or play a friendly match. Gifts are booked locally first and the list redrawn, then
 * AwaitGifts waits for the server and fetches the data again if it refuses. The friendly match
 * fetches the friend's profile, builds a stage from it and opens the match setup.
 */
#include <algorithm>

#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/time/safe_clock.h"
#include "foundation/util/text_utils.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/social/friends/metagame_friends_cache.h"
#include "metagame/social/friends/metagame_friends_config.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/screens.h"
#include "ui/screens/campaign/setup/match_setup_view_controller.h"
#include "ui/screens/social/friends/ask_friends.h"
#include "ui/screens/social/friends/friends_list.h"
#include "ui/screens/social/friends/friends_view_controller.h"
#include "ui/screens/social/profile/fetch_profile.h"

namespace ui {

Task<> FriendsViewController::ReceiveGift(metagame::FriendPtr sender) {
    if (!BookReceivedGift(*friendsData_, *sender, Limits(), Provider().SafeClock().Now())) {
        co_return Tips().ShowAlertMessageTip(
            foundation::Localize("friends_info_received_today", foundation::TextUtils::PlayerText(sender->Username)));
    }
    // Redrawn before the wait, so the row shows the booked gift without waiting for the server.
    view_->list->Refresh();
    co_await AwaitGifts(AskFriends(Provider(), &FriendsClient::CollectGift, sender->PlayerId));
}

Task<> FriendsViewController::SendGift(metagame::FriendPtr receiver) {
    if (!BookSentGift(*friendsData_, *receiver, Limits(), Provider().SafeClock().Now())) {
        // A refusal has two explanations: this friend already got a gift today, or else the day's
        // limit is used up.
        co_return Tips().ShowAlertMessageTip(
            friendsData_->SentToday(*receiver)
                ? foundation::Localize("friends_info_sent_today", foundation::TextUtils::PlayerText(receiver->Username))
                : foundation::Localize("friends_info_sent_all", Limits().SendGiftsDailyLimit));
    }
    view_->list->Refresh();
    co_await AwaitGifts(AskFriends(Provider(), &FriendsClient::SendGift, receiver->PlayerId));
}

Task<> FriendsViewController::SendAndCollectGifts() {
    // While a fetch holds the lock, or before there is data, the tap does nothing.
    if (fetching_.IsLocked() || !friendsData_) co_return;
    // In the server's order, however the list is sorted: the day's gifts may not last for all.
    const metagame::FriendList friends = WithStatus(friendsData_->FriendList, metagame::FriendshipStatus::Approved);
    if (friends.empty()) co_return Tips().ShowAlertMessageTip("friends_no_friends");
    // Read once, so the gifts of this round carry the same time.
    const std::int64_t now = Provider().SafeClock().Now();
    std::int32_t collected = 0, sent = 0;
    for (const metagame::FriendPtr& each : friends) {
        // Each booking adds 0 or 1. With three friends, two gifts to collect and one left to send,
        // this ends at 2 and 1. A refusal for one friend doesn't stop the loop.
        collected += BookReceivedGift(*friendsData_, *each, Limits(), now);
        sent += BookSentGift(*friendsData_, *each, Limits(), now);
    }
    view_->list->Refresh();
    if (collected == 0 && sent == 0) co_return Tips().ShowAlertMessageTip("friends_info_today_completed");
    // The request carries two counts and no names, which is why the loop above must keep to the
    // server's order.
    const bool isDone =
        co_await AwaitGifts(AskFriends(Provider(), &FriendsClient::SendAndCollectGift, collected, sent));
    if (isDone) Tips().ShowAlertMessageTip("feedback_gifts_exchanged");
}

// The gifts are in the books already. When they are refused, the server's list puts that right.
Task<bool> FriendsViewController::AwaitGifts(Task<metagame::Result<>> exchange) {
    const CancellationToken dismissed = DismissCancellationToken();
    UpdateInfo();
    const metagame::Result<> result = co_await exchange;
    if (result) {
        // Lives to the end of this block, so the other observers are told while this screen's own
        // is switched off.
        const auto quiet = DisableCacheObserverForThisMethod();
        Provider().FriendsCache().ComputePending();
        Provider().FriendsCache().NotifyObservers();
    }
    // Comes after the cache update, so a successful exchange is recorded even if the screen has
    // been closed meanwhile. What follows touches the screen and must not run then.
    dismissed.ThrowIfCancelled();
    if (!result) {
        Tips().ShowAlertMessageTip(result.Error.Message);
        co_await FetchData();
    }
    co_return result.Success;
}

Task<> FriendsViewController::PlayFriendlyMatch(std::string playerId) {
    const auto busy = BeBusy();
    if (!busy) co_return;
    // The same key fetches the profile and later finds the deck in it. Two different keys would
    // end in a stage without an opponent.
    const std::string deckKey(metagame::GetDeckKey(battle::MatchType::Friendly));
    const auto profile = co_await Call(FetchProfile(Provider(), playerId, deckKey));
    // The last stage that both have won.
    const std::int32_t stageId =
        std::max(std::min(profile->CampaignStageId, Provider().PlayerCache().CampaignStageId()) - 1, 1);
    // With the friend at stage 40 and the player at 25, stage 24 is used. A player still at stage
    // 1 would give 0, which is raised to 1.
    const auto* campaignStage =
        Provider().ConfigCache().StagesConfig().GetStageConfig(battle::MatchType::Campaign, stageId);
    if (!campaignStage) co_return Tips().ShowAlertMessageTip("error_friend_operation_failed");
    // The level table starts at index 0, so its last index is the highest level: 101 entries give
    // 100.
    const auto highestLevel = static_cast<std::int32_t>(Provider().ConfigCache().HeroConfig().LevelMult.size()) - 1;
    const auto stage = MakeFriendlyStage(*profile, deckKey, *campaignStage, highestLevel);
    if (!stage.HasOpponent()) co_return Tips().ShowAlertMessageTip("profile_no_team");

    // Created after the checks, so a friend without a team gets a tip and no setup screen. The
    // match is reported once this has succeeded.
    const auto setup = co_await CreateMatchSetupViewController(Factory(), DismissCancellationToken());
    analytics::AnalyticsWrapper::RunFriendlyMatch(playerId);
    setup->Setup(battle::MatchType::Friendly, stage);
    co_await PresentStackFullScreen(setup);
}

}  // namespace ui
