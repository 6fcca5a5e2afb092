/*
 * Declares the controller of a player's profile popup. It owns the loaded profile and the caller's
 * extra actions, and its click handlers are tasks that share both.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ui/framework/view_controller.h"
#include "ui/screens/social/friends/ask_friends.h"
#include "ui/screens/social/profile/profile_more_options_popup_view_controller.h"
#include "ui/screens/social/profile/public_player_profile_view.h"

namespace ui {

// Another player: club, team and guild, and what can be done about a friendship with them.
class PublicPlayerProfileViewController final : public ViewControllerOf<PublicPlayerProfileView> {
public:
    using ButtonInfo = ProfileMoreOptionsPopupView::ButtonInfo;

    PublicPlayerProfileViewController(PublicPlayerProfileView& view, UIContext& context, std::string publicId,
                                      std::string deckKey);

    // The caller's own actions, behind a button.
    void ShowMoreOptionsButton(std::vector<ButtonInfo> buttonInfos);

private:
    using Request = decltype(&FriendsClient::BlockFriend);

    // The load isn't awaited, so the popup can appear with its loading state.
    void PresentImplementation() override { LoadProfile().Forget(); }

    Task<> LoadProfile();
    // An empty question means that the change is made without a confirmation.
    Task<> ChangeFriendship(metagame::FriendshipStatus status, Request request, std::string question = {});
    void SetStatus(metagame::FriendshipStatus status);
    void FollowFriendship();
    Task<> GuildButtonClicked();
    Task<> EnterJoinedGuild();
    Task<> ShowMoreOptions();

    std::string publicId_, deckKey_;
    // Null until a load has succeeded; FollowFriendship ignores cache changes until then.
    std::unique_ptr<metagame::PublicPlayerProfile> profile_;
    std::vector<ButtonInfo> moreOptions_;
    // Held for the whole of a friendship change, its question included.
    Locker changing_;
};

}  // namespace ui
