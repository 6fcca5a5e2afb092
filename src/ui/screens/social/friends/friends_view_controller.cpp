/*
 * Runs the friends screen: it fetches the list, sorts it, fills the rows and reacts to changes in
 * the cache. Each FocusIn starts FetchData, which stores the answer in friendsData_ and hands over
 * to SortBy, and SortBy shows the rows through SetupCellView and updates the counters.
 * OnCacheChanged takes over a new list, redraws the rows or fetches again after a delay. The two
 * lockers and abortFetch_ keep these paths from running into each other.
 */
#include "ui/screens/social/friends/friends_view_controller.h"

#include <fmt/format.h>

#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/social/friends/metagame_friends_cache.h"
#include "metagame/social/friends/metagame_friends_config.h"
#include "ui/components/amounts/currency_info.h"
#include "ui/components/club/player_row.h"
#include "ui/components/input/list_sort_options.h"
#include "ui/framework/parts/each_minute.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/screen.h"
#include "ui/screens/social/friends/ask_friends.h"
#include "ui/screens/social/friends/friends_list.h"
#include "ui/screens/social/friends/management/friends_management_view_controller.h"
#include "ui/screens/social/profile/open_profile.h"
#include "ui/screens/social/screens.h"

namespace ui {

ELEMENT(FriendsView, CanvasView, friendsCountLabel, sentGiftsCountLabel, currencyInfo, list, sortByActivity, sortByName,
        infoButton, managementButton, addFriendButton, sendAndCollectButton)
SCREEN(FriendsViewController, "FriendsView")

FriendsViewController::FriendsViewController(FriendsView& view, UIContext& context) : ViewControllerOf(view, context) {
    AddCacheObserverCallback(Provider().CurrenciesCache(), &FriendsViewController::UpdateCurrencyAmount);
    AddCacheObserverCallback(
        Provider().FriendsCache(), [this] { OnCacheChanged().Forget(); }, ObserverType::Focus);
    AddComponent<InfoButtonVcComponent>(*view_->infoButton, "friends_label",
                                        InfoButtonVcComponent::Keys{foundation::Localize(
                                            "friends_explanation", Limits().MaxFriendsAllowed,
                                            Limits().SendGiftsDailyLimit, Limits().ReceiveGiftsDailyLimit)});
    // The last-online texts are worked out from the clock when a row is filled, so they would go
    // stale if the rows weren't filled again.
    EachMinute(*this, view, [this] { view_->list->Refresh(); });
    OnClick(view_->managementButton, [this] { return OpenManagement(false); });
    OnClick(view_->addFriendButton, [this] { return OpenManagement(true); });
    OnClick(view_->sendAndCollectButton, &FriendsViewController::SendAndCollectGifts);
    Listen(view_->sortByActivity->OnChosen(), [this] { SortBy(FriendOrder::Activity); });
    Listen(view_->sortByName->OnChosen(), [this] { SortBy(FriendOrder::Name); });
}

const metagame::MetagameFriendsConfig& FriendsViewController::Limits() const {
    return Provider().ConfigCache().FriendsConfig();
}

void FriendsViewController::PresentImplementation() {
    view_->currencyInfo->Setup(Provider().CurrenciesCache().GetCurrencyByType(metagame::Currencies::Friendship),
                               TipRegister(), TipPosition::Bottom);
    analytics::AnalyticsWrapper::OpenFriendsView();
}

void FriendsViewController::FocusIn() {
    FetchData().Forget();
}

void FriendsViewController::BackButtonImplementation() {
    // Back does nothing while a fetch holds the lock.
    if (!fetching_.IsLocked()) ViewController::BackButtonImplementation();
}

Task<> FriendsViewController::FetchData() {
    const CancellationToken dismissed = DismissCancellationToken();
    {
        // The inner block gives the lock back before the error popup is awaited. Held any longer,
        // it would keep Back from working during the popup.
        const auto alone = fetching_.LockIfAvailable();
        // A call during another fetch, or after a failed one, ends here without touching the view.
        if (!alone || abortFetch_) co_return;
        view_->list->ShowLoading(true);
        view_->sendAndCollectButton->SetInteractable(false);
        const auto fetched =
            co_await AskFriends<std::shared_ptr<metagame::Friends>>(Provider(), &FriendsClient::GetFriends);
        // The screen may have been dismissed during the wait, so this comes before the view is
        // used again.
        dismissed.ThrowIfCancelled();
        if (fetched) {
            friendsData_ = fetched.Data;
            view_->sendAndCollectButton->SetInteractable(true);
            // Passing the current order makes SortBy keep the scroll position.
            co_return SortBy(order_);
        }
    }
    // Set before the popup is awaited, so that a FocusIn or a change in the cache meanwhile starts
    // no new fetch. The screen closes after it.
    abortFetch_ = true;
    view_->list->ShowLoading(false);
    co_await Popups().ShowErrorPopup("error_friend_operation_failed", dismissed);
    Close();
}

Task<> FriendsViewController::OnCacheChanged() {
    // A running fetch draws the list itself when it ends, and after a failed one the screen is
    // about to close.
    if (fetching_.IsLocked() || abortFetch_) co_return;
    const metagame::MetagameFriendsCache& cache = Provider().FriendsCache();
    // A log-in has fetched another list.
    if (friendsData_ != cache.GetFriends()) {
        // The test above compares pointers, not contents. Changes made inside the same list go on
        // to the refresh or the fetch below.
        friendsData_ = cache.GetFriends();
        co_return SortBy(order_);
    }
    // With no action pending there is nothing to ask the server, and filling the rows in sight
    // again is enough.
    if (!cache.HasPendingAction()) co_return view_->list->Refresh();
    // Gathers a burst of changes into one fetch. If three come within the delay, the first one
    // holds this lock and fetches afterwards, and the other two return at once.
    const auto alone = fetchSoon_.LockIfAvailable();
    if (!alone) co_return;
    co_await Delay(1, DismissCancellationToken());
    // If another fetch has begun during the delay, the lock inside FetchData ends this call.
    co_await FetchData();
}

void FriendsViewController::SortBy(FriendOrder order) {
    // The order is stored even when there is no data yet, so a later fetch uses it. The scroll
    // goes back to the top just for a change: from Activity to Name isOther is true, from Name to
    // Name it is false.
    const bool isOther = std::exchange(order_, order) != order;
    if (!friendsData_) return;
    view_->list->Show(SortFriends(friendsData_->FriendList, order), isOther,
                      [this](FriendsItem& item, const metagame::FriendPtr& player) { SetupCellView(item, player); });
    UpdateInfo();
}

void FriendsViewController::SetupCellView(FriendsItem& item, const metagame::FriendPtr& player) {
    item.Setup(FriendsItem::Kind::Friend, *player, Provider());
    const bool canReceive = friendsData_->CanReceiveFrom(*player, Limits().ReceiveGiftsDailyLimit);
    // The button has three cases. A gift that can be taken shows heart and arrow, one already
    // taken today shows the grey heart with a tick, and with neither the button is hidden. That is
    // why Show can take !canReceive as its second flag: a visible button without a gift to take
    // means it was received today.
    item.receiveButton->SetVisible(canReceive || friendsData_->ReceivedToday(*player));
    item.receiveButton->Show(canReceive, !canReceive);
    // This button isn't hidden here. If no gift can be sent and none was sent today, for instance,
    // both flags are false and it shows a plain grey heart.
    item.givenButton->Show(friendsData_->CanSentTo(*player, Limits().SendGiftsDailyLimit),
                           friendsData_->SentToday(*player));
    item.WhenClicked(*item.receiveButton, Guard([this, player] { ReceiveGift(player).Forget(); }));
    item.WhenClicked(*item.givenButton, Guard([this, player] { SendGift(player).Forget(); }));
    item.WhenClicked(*item.versusButton, Guard([this, player] { PlayFriendlyMatch(player->PlayerId).Forget(); }));
    item.WhenClicked(*item.row, Guard([this, player] { OpenProfile(*this, player->PlayerId).Forget(); }));
}

// Must run after the list is shown, as the count of friends comes from Shown(), and with
// friendsData_ set, which SortBy has checked.
void FriendsViewController::UpdateInfo() {
    view_->friendsCountLabel->SetText(fmt::format("{} / {}", view_->list->Shown().size(), Limits().MaxFriendsAllowed));
    view_->sentGiftsCountLabel->SetText(
        foundation::Localize("friends_gifts_limit", friendsData_->SentGifts, Limits().SendGiftsDailyLimit));
}

void FriendsViewController::UpdateCurrencyAmount() {
    view_->currencyInfo->UpdateAmount(Provider().CurrenciesCache().GetCurrencyAmount(metagame::Currencies::Friendship));
}

Task<> FriendsViewController::OpenManagement(bool toSearch) {
    const auto busy = BeBusy();
    const auto management = co_await CreateFriendsManagementViewController(Factory(), DismissCancellationToken());
    co_await PresentStackPopup(management);
    // The tab is changed once the popup has been presented. Without toSearch the tab bar's own
    // choice stands.
    if (toSearch) management->ShowTab(FriendsManagementViewController::Tab::Search);
}

}  // namespace ui
