#include "ui/screens/social/friends/management/friends_blocked_view_controller.h"

#include "metagame/social/friends/metagame_friends_cache.h"
#include "ui/framework/screen.h"
#include "ui/screens/social/friends/ask_friends.h"
#include "ui/screens/social/friends/friend_rules.h"
#include "ui/screens/social/friends/friends_list.h"

namespace ui {

using metagame::FriendshipStatus;

ELEMENT(FriendsBlockedView, CanvasView, blockedCountLabel, list)
SCREEN(FriendsBlockedViewController, "FriendsBlockedView")

std::string FriendsBlockedViewController::Name() const {
    return foundation::Localize("friends_tab_blocked");
}

void FriendsBlockedViewController::UpdateScrollItems() {
    view_->list->Show(WithStatus(Provider().FriendsCache().GetFriends()->FriendList, FriendshipStatus::Blocked), true,
                      [this](FriendsItem& item, const metagame::FriendPtr& player) {
                          item.Setup(FriendsItem::Kind::Blocked, *player, Provider());
                          item.WhenClicked(*item.unblockButton, Guard([this, player] { Unblock(player).Forget(); }));
                      });
    view_->blockedCountLabel->SetText(foundation::Localize("friends_blocked_count", std::ssize(view_->list->Shown())));
}

Task<> FriendsBlockedViewController::Unblock(metagame::FriendPtr player) {
    player->Status = FriendshipStatus::None;
    UpdateScrollItems();
    const metagame::Result<> result = co_await AskFriends(Provider(), &FriendsClient::UnblockFriend, player->PlayerId);
    if (result) co_return;
    Tips().ShowAlertMessageTip("error_unblock_friend");
    player->Status = FriendshipStatus::Blocked;
    UpdateScrollItems();
}

}  // namespace ui
