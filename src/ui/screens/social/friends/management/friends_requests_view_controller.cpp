/*
 * Shows the players who ask for friendship, and answers them one by one or all at once.
 * UpdateScrollItems draws the pending ones from the friends cache, on focus and whenever the cache
 * tells its observers. AnswerOne and AnswerAll ask the server, write the outcome into the cache
 * through Settle and then notify the observers, which brings the list up to date. The set
 * answering_ marks the rows that wait for an answer.
 */
#include "ui/screens/social/friends/management/friends_requests_view_controller.h"

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/social/friends/metagame_friends_cache.h"
#include "metagame/social/friends/metagame_friends_config.h"
#include "ui/components/club/player_row.h"
#include "ui/framework/screen.h"
#include "ui/screens/social/friends/friend_rules.h"
#include "ui/screens/social/friends/friends_list.h"
#include "ui/screens/social/profile/open_profile.h"

namespace ui {

using metagame::FriendshipStatus;

ELEMENT(FriendsRequestsView, CanvasView, friendsCountLabel, requestsCountLabel, list, ignoreAllButton, acceptAllButton)
SCREEN(FriendsRequestsViewController, "FriendsRequestsView")

FriendsRequestsViewController::FriendsRequestsViewController(FriendsRequestsView& view, UIContext& context)
    : TabViewController(view, context) {
    OnClick(view_->acceptAllButton, [this] { return AnswerAll(true); });
    OnClick(view_->ignoreAllButton, [this] { return AnswerAll(false); });
    AddCacheObserverCallback(Provider().FriendsCache(), &FriendsRequestsViewController::UpdateScrollItems);
}

std::string FriendsRequestsViewController::Name() const {
    return foundation::Localize("friends_tab_requests");
}

void FriendsRequestsViewController::UpdateScrollItems() {
    const metagame::MetagameFriendsCache& cache = Provider().FriendsCache();
    view_->list->Show(
        WithStatus(cache.GetFriends()->FriendList, FriendshipStatus::Pending), false,
        [this](FriendsItem& item, const metagame::FriendPtr& player) {
            // A player whose answer is under way gets a row with the loading sign and without
            // buttons.
            item.Setup(FriendsItem::Kind::Request, *player, Provider(), answering_.contains(player->PlayerId));
            item.WhenClicked(*item.acceptButton, Guard([this, player] { AnswerOne(player, true).Forget(); }));
            item.WhenClicked(*item.denyButton, Guard([this, player] { AnswerOne(player, false).Forget(); }));
            item.WhenClicked(*item.row, Guard([this, player] { OpenProfile(*this, player->PlayerId).Forget(); }));
        });
    const metagame::MetagameFriendsConfig& limits = Provider().ConfigCache().FriendsConfig();
    // Read after Show, so it counts the requests just put in the list.
    const auto requests = std::ssize(view_->list->Shown());
    view_->friendsCountLabel->SetText(foundation::Localize(
        "friends_count", cache.CountByStatus(FriendshipStatus::Approved), limits.MaxFriendsAllowed));
    view_->requestsCountLabel->SetText(
        foundation::Localize("friends_requests_count", requests, limits.MaxRequestsAllowed));
    view_->acceptAllButton->SetInteractable(requests > 0);
    view_->ignoreAllButton->SetInteractable(requests > 0);
}

Task<> FriendsRequestsViewController::AnswerOne(metagame::FriendPtr player, bool accept) {
    // The insertion fails if this player is being answered already. A tap on deny while accept is
    // still under way thus sends nothing.
    if (!answering_.insert(player->PlayerId).second) co_return;
    // Nothing in the cache has changed yet. The rows are filled again so that this one trades its
    // buttons for the loading sign.
    view_->list->Refresh();
    const auto request = accept ? &FriendsClient::ApproveFriendship : &FriendsClient::DenyFriendship;
    const metagame::Result<> result = co_await AskFriends(Provider(), request, player->PlayerId);
    // The id has to go before the observers are notified, or the redrawn row would still show as
    // loading.
    answering_.erase(player->PlayerId);
    if (result)
        Settle(player->PlayerId, accept);
    else
        Tips().ShowAlertMessageTip(result.Error.Message);
    // Needed after a failure too, as the redraw is what gives the row its buttons back.
    Provider().FriendsCache().NotifyObservers();
}

Task<> FriendsRequestsViewController::AnswerAll(bool accept) {
    const auto busy = BeBusy();
    // Counted before the request, because the redraw after the answer takes settled players out of
    // the list.
    const std::size_t listed = view_->list->Shown().size();
    // No matching call ends the loading here. The list comes back when the observers are notified
    // and UpdateScrollItems shows it again, so that step must run after a failure as well.
    view_->list->ShowLoading(true);
    const auto request = accept ? &FriendsClient::ApproveAllFriendship : &FriendsClient::DenyAllFriendship;
    const auto answered = co_await AskFriends<std::vector<std::string>>(Provider(), request);
    // The server names the players it has dealt with, and these may be fewer than were listed. The
    // others keep their status and stay in the list.
    for (const std::string& playerId : answered.Data) Settle(playerId, accept);
    Provider().FriendsCache().NotifyObservers();
    // Taken after the loop, so that the friends just approved are counted.
    const bool isFull = Provider().FriendsCache().CountByStatus(FriendshipStatus::Approved) >=
                        Provider().ConfigCache().FriendsConfig().MaxFriendsAllowed;
    if (!answered)
        Tips().ShowAlertMessageTip(answered.Error.Message);
    else if (answered.Data.size() < listed)
        Tips().ShowAlertMessageTip(accept && isFull ? "error_friends_limit_reached"
                                                    : "validation_batch_not_all_processed");
    else
        Tips().ShowAlertMessageTip(accept ? "friends_success_accepted_all" : "friends_success_denied_all");
}

// Changes just the cache. Either new status takes the player out of the pending ones, and a denied
// player goes back to None.
void FriendsRequestsViewController::Settle(const std::string& playerId, bool accepted) {
    Provider().FriendsCache().OptSetStatus(playerId, accepted ? FriendshipStatus::Approved : FriendshipStatus::None);
}

}  // namespace ui
