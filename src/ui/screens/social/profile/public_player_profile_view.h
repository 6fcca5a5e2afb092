/*
 * Declares the view of a player's profile, whose element references are filled in by Show from one
 * profile object.
 */
#pragma once

#include <vector>

#include "engine/ui/label.h"
#include "metagame/framework/player/public_player_profile.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/framework/view.h"

namespace ui {

class ClubBadge;
class ItemView;
class StateView;

class PublicPlayerProfileView final : public CanvasView {
public:
    Ref<Node> playerInfoPanel, friendsElements, friendshipRequestedLabel, noTeamLabel;
    Ref<StateView> infoLoading;
    Ref<Label> usernameLabel, labelTag, powerLabel, serverNumberLabel, guildNameLabel, guildLanguageLabel;
    Ref<ClubBadge> clubBadge, guildBadge;
    // One for each hero slot, in the order that the view shows them.
    std::vector<Ref<ItemView>> heroButtons;
    Ref<SmartButton> addFriendButton, removeFriendButton, blockFriendButton, unblockFriendButton, moreOptionsButton;
    Ref<Button> guildButton;

    void ShowLoading();
    // deckKey selects both the power and the team. With showFriendsSection false, the friendship
    // elements stay hidden whatever the status.
    void Show(const metagame::PublicPlayerProfile& profile, std::string_view deckKey, bool showFriendsSection);
    void SetupFriendsButtons(metagame::FriendshipStatus status);
};

}  // namespace ui
