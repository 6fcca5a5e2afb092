/*
 * Declares the friends screen and its view. The controller keeps one shared list of friends, which
 * the fetch and the cache observer replace and which the rows and counters read. Its asynchronous
 * methods check the lockers and the abort flag before they start work, so new callers should go
 * through FetchData and SortBy rather than set the list alone.
 */
#pragma once

#include <memory>
#include <string>

#include "engine/ui/label.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/social/friends/friend_rules.h"

namespace ui {

class CurrencyInfo;
class FriendsItem;
class FriendsList;
class ListSortOptionsItem;

class FriendsView final : public CanvasView {
public:
    Ref<Label> friendsCountLabel, sentGiftsCountLabel;
    Ref<CurrencyInfo> currencyInfo;
    Ref<FriendsList> list;
    Ref<ListSortOptionsItem> sortByActivity, sortByName;
    Ref<Button> infoButton, managementButton, addFriendButton, sendAndCollectButton;
};

// The player's friends: the gifts of the day, friendly matches, and the ways to profiles and to more friends.
class FriendsViewController final : public ViewControllerOf<FriendsView> {
public:
    FriendsViewController(FriendsView& view, UIContext& context);

private:
    void PresentImplementation() override;
    void FocusIn() override;
    void BackButtonImplementation() override;

    Task<> FetchData();
    Task<> OnCacheChanged();
    void SortBy(FriendOrder order);
    void SetupCellView(FriendsItem& item, const metagame::FriendPtr& player);
    void UpdateInfo();
    void UpdateCurrencyAmount();
    Task<> OpenManagement(bool toSearch);
    const metagame::MetagameFriendsConfig& Limits() const;

    // friends_actions.cpp
    Task<> ReceiveGift(metagame::FriendPtr sender);
    Task<> SendGift(metagame::FriendPtr receiver);
    Task<> SendAndCollectGifts();
    Task<bool> AwaitGifts(Task<metagame::Result<>> exchange);
    Task<> PlayFriendlyMatch(std::string playerId);

    // Null until a first list arrives. SortBy returns early on null, and the rows and counters it
    // fills count on that.
    std::shared_ptr<metagame::Friends> friendsData_;
    FriendOrder order_ = FriendOrder::Activity;
    // The first is held during a fetch and also blocks Back. The second is held from the delay
    // before a fetch that a pending action calls for until that fetch ends.
    Locker fetching_, fetchSoon_;
    // Set when a fetch fails, and from then on FetchData and OnCacheChanged return at once.
    bool abortFetch_ = false;
};

}  // namespace ui
