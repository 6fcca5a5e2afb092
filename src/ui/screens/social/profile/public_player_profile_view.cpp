/*
 * Puts a loaded profile on the screen. ShowLoading hides the player's panel behind the loading
 * state, and Show reverses that and fills in the name, power, guild, friendship and team. The
 * friendship buttons have a method of their own, so that a change of status can be shown without
 * filling in the rest again.
 */
#include "ui/screens/social/profile/public_player_profile_view.h"

#include <algorithm>

#include "foundation/localization/game_localization_extensions.h"
#include "foundation/localization/localization_language.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/club/club_badge.h"
#include "ui/components/display/state_view.h"
#include "ui/components/heroes/hero_slots_helper.h"
#include "ui/components/items/item_view.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(PublicPlayerProfileView, CanvasView, playerInfoPanel, friendsElements, friendshipRequestedLabel, noTeamLabel,
        infoLoading, usernameLabel, labelTag, powerLabel, serverNumberLabel, guildNameLabel, guildLanguageLabel,
        clubBadge, guildBadge, heroButtons, addFriendButton, removeFriendButton, blockFriendButton, unblockFriendButton,
        moreOptionsButton, guildButton)

void PublicPlayerProfileView::ShowLoading() {
    playerInfoPanel->SetActive(false);
    infoLoading->ShowLoading();
}

void PublicPlayerProfileView::Show(const metagame::PublicPlayerProfile& profile, std::string_view deckKey,
                                   bool showFriendsSection) {
    infoLoading->Hide();
    playerInfoPanel->SetActive(true);
    usernameLabel->SetPlayerText(profile.Username);
    // Only the first 8 characters are shown, so "abcdefghij" becomes "#abcdefgh"; a shorter id
    // appears whole.
    labelTag->SetPlayerText("#" + profile.PublicId.substr(0, 8));
    powerLabel->SetText(std::to_string(profile.GetPower(deckKey)));
    serverNumberLabel->SetText(foundation::ToServerNumberText(profile.ServerNumber));
    clubBadge->Setup(profile.ClubBadgeMask);

    // Without a guild the button is hidden and the guild's labels and badge are left as they were.
    guildButton->SetVisible(profile.HasGuild);
    if (profile.HasGuild) {
        guildNameLabel->SetPlayerText(profile.GuildName);
        guildLanguageLabel->SetPlayerText(
            foundation::LocalizationLanguage::GetLanguageDisplayName(profile.GuildLanguage));
        guildBadge->Setup(profile.GuildBadgeMask);
    }

    // This has to come before SetupFriendsButtons, which may still hide the section for BlockedBy;
    // in the other order it would be shown again.
    friendsElements->SetActive(showFriendsSection);
    SetupFriendsButtons(profile.FriendshipStatus);

    // A profile without this deck gives an empty hero list, which ends in the label for no team.
    const auto deck = profile.Decks.find(deckKey);
    const auto heroes =
        HeroSlotsHelper::ToViewOrder(deck == profile.Decks.end() ? metagame::HeroList() : deck->second.Heroes);
    // Buttons and heroes share the slot number, so heroes needs at least as many entries as there
    // are buttons. An empty slot is null and hides its button.
    for (std::size_t slot = 0; slot < heroButtons.size(); ++slot) {
        heroButtons[slot]->SetVisible(heroes[slot] != nullptr);
        if (heroes[slot])
            heroButtons[slot]->Setup(
                heroes[slot], {}, {},
                ItemViewConfig::ShowLevel | ItemViewConfig::UseResonatedLevel | ItemViewConfig::HideNewIcon);
    }
    // True only when every slot is null: with five slots, five nulls show the label and four
    // don't.
    noTeamLabel->SetActive(std::ranges::count(heroes, nullptr) == std::ssize(heroes));
}

void PublicPlayerProfileView::SetupFriendsButtons(metagame::FriendshipStatus status) {
    using enum metagame::FriendshipStatus;
    addFriendButton->SetVisible(status == None);
    removeFriendButton->SetVisible(status == Approved);
    blockFriendButton->SetVisible(status != Blocked);
    unblockFriendButton->SetVisible(status == Blocked);
    friendshipRequestedLabel->SetActive(status == Requested);
    if (status == BlockedBy) friendsElements->SetActive(false);
}

}  // namespace ui
