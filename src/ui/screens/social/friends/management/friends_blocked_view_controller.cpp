/*
 * Shows the blocked players in a tab and lets the player unblock them. Draw takes those with the
 * status Blocked from the friends cache, and the constructor hands it to KeepDrawn. Unblock
 * changes the status in the cache first and asks the server afterwards, so the cache runs ahead of
 * the server until the answer comes.
 */
#include "ui/screens/social/friends/management/friends_blocked_view_controller.h"

#include "metagame/social/friends/metagame_friends_cache.h"
#include "ui/framework/keep_drawn.h"
#include "ui/framework/screen.h"
#include "ui/screens/social/friends/ask_friends.h"
#include "ui/screens/social/friends/friend_rules.h"
#include "ui/screens/social/friends/friends_list.h"

namespace ui {

using metagame::FriendshipStatus;

ELEMENT(FriendsBlockedView, CanvasView, blockedCountLabel, list)
SCREEN(FriendsBlockedViewController, "FriendsBlockedView")

FriendsBlockedViewController::FriendsBlockedViewController(FriendsBlockedView& view, UIContext& context)
    : TabViewController(view, context) {
    KeepDrawn(*this, [this] { Draw(); });
}

std::string FriendsBlockedViewController::Name() const {
    return foundation::Localize("friends_tab_blocked");
}

void FriendsBlockedViewController::Draw() {
    view_->list->Show(WithStatus(Provider().FriendsCache().GetFriends()->FriendList, FriendshipStatus::Blocked), false,
                      [this](FriendsItem& item, const metagame::FriendPtr& player) {
                          item.Setup(FriendsItem::Kind::Blocked, *player, Provider());
                          item.WhenClicked(*item.unblockButton,
                                           Guard([this, id = player->PlayerId] { Unblock(id).Forget(); }));
                      });
    // The count is read from the list after Show, so it always matches the rows.
    view_->blockedCountLabel->SetText(foundation::Localize("friends_blocked_count", std::ssize(view_->list->Shown())));
}

// The id is taken by value, because the task goes on after the click handler that started it has
// returned.
Task<> FriendsBlockedViewController::Unblock(std::string playerId) {
    // A redraw during the request already leaves this player out, since the filter in Draw no
    // longer matches.
    Provider().FriendsCache().OptSetStatus(playerId, FriendshipStatus::None);
    const metagame::Result<> result = co_await AskFriends(Provider(), &FriendsClient::UnblockFriend, playerId);
    if (result) co_return;
    Tips().ShowAlertMessageTip("error_unblock_friend");
    // The server has refused or couldn't be asked, so the early change is taken back and the
    // player counts as blocked again.
    Provider().FriendsCache().OptSetStatus(playerId, FriendshipStatus::Blocked);
}

}  // namespace ui
