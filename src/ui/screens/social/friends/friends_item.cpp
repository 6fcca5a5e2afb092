/*
 * Fills one row of the friend lists, and the gift buttons inside it. FriendsItem::Setup writes the
 * player's line, power and campaign stage, then turns groups of buttons on or off by the kind of
 * list, the player's status and whether a request is under way. It sets no click handlers and
 * doesn't touch the state of the gift buttons, so the code that fills a row must see to those
 * after calling it.
 */
#include "ui/screens/social/friends/friends_item.h"

#include "battle/simulation/data/match_type.h"
#include "foundation/localization/game_localization_extensions.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "ui/components/club/player_row.h"
#include "ui/framework/screen.h"
#include "ui/screens/social/friends/friend_rules.h"

namespace ui {

ELEMENT(GiftButton, BasicButton, ground, heart, arrow, check)
ELEMENT(FriendsItem, Widget, row, powerLabel, campaignLabel, friendStatus, giftExchangeGroup, friendRequestGroup,
        friendAddGroup, friendBlockedGroup, loadingGroup, receiveButton, givenButton, versusButton, acceptButton,
        denyButton, addButton, unblockButton)

namespace {

// An empty result means that the status has no text, as with None, and Setup hides the label on
// it.
std::string_view StatusToText(metagame::FriendshipStatus status) {
    switch (status) {
        case metagame::FriendshipStatus::Requested:
            return "friends_info_requested";
        case metagame::FriendshipStatus::Pending:
            return "friends_info_pending";
        case metagame::FriendshipStatus::Approved:
            return "friends_label";
        case metagame::FriendshipStatus::Blocked:
            return "friends_tab_blocked";
        default:
            return {};
    }
}

}  // namespace

// Both flags may be false. Then the ground, the arrow and the tick are off, and a grey heart is
// all that is left.
void GiftButton::Show(bool waits, bool isDone) {
    ground->SetVisible(waits);
    heart->SetMaterial(waits ? nullptr : Material::Named("greyscale"));
    arrow->SetActive(waits);
    check->SetActive(isDone);
}

void FriendsItem::Setup(Kind kind, const metagame::Friend& player, const metagame::MetagameProvider& provider,
                        bool isProcessing) {
    PlayerLine line{.Id = player.PlayerId,
                    .Name = player.Username,
                    .BadgeMask = player.ClubBadgeMask,
                    .Detail = foundation::ToServerNumberText(player.ServerNumber)};
    // The other kinds of row show the server number alone.
    if (kind == Kind::Friend) {
        line.Detail += "  ·  " + LastOnlineText(player, provider.SafeClock().Now());
        line.IsOnline = player.OnlineStatus == metagame::OnlineStatus::Online;
    }
    row->Show(line);
    powerLabel->SetText(foundation::ToLongNumber(player.Power));
    // The config may have no stage for this progress, so the pointer is checked before use and a
    // dash stands in.
    const auto* stage =
        provider.ConfigCache().StagesConfig().GetStageConfig(battle::MatchType::Campaign, player.Progress);
    campaignLabel->SetText(stage ? stage->StageCode() : "-");

    giftExchangeGroup->SetActive(kind == Kind::Friend);
    friendRequestGroup->SetActive(kind == Kind::Request && !isProcessing);
    // A player who was already asked, befriended or blocked gets no add button in the search, but
    // the text of that status below.
    friendAddGroup->SetActive(kind == Kind::Add && !isProcessing && player.Status == metagame::FriendshipStatus::None);
    friendBlockedGroup->SetActive(kind == Kind::Blocked);
    loadingGroup->SetActive(isProcessing);
    const std::string_view status = kind == Kind::Add ? StatusToText(player.Status) : "";
    friendStatus->SetVisible(!status.empty());
    if (!status.empty()) friendStatus->SetKey(status);
}

}  // namespace ui
