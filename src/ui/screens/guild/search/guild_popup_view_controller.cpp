/*
 * Shows a guild's card and takes the player through joining it. Setup stores the guild and the
 * callbacks, and presenting the screen then draws the card, fetching the members if they weren't
 * given. A click on the button checks the guild's conditions, sends the request and refreshes the
 * player's guild, whose presence in the cache tells a joining from a mere application.
 */
#include "ui/screens/guild/search/guild_popup_view_controller.h"

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/config/metagame_player_level_config.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "ui/framework/keep_drawn.h"
#include "ui/framework/screen.h"
#include "ui/screens/guild/common/guild_texts.h"
#include "ui/screens/social/profile/open_profile.h"

namespace ui {

ELEMENT(GuildPopupView, CanvasView, bannerBadge, header, nameText, requirementPlayerLevelText, requirementLanguageText,
        requirementTypeText, membersScroll, state, joinButton)
SCREEN(GuildPopupViewController, "GuildPopupView")

void GuildPopupView::SetupGuild(const metagame::Guild& guild) {
    // Everything here comes from the guild itself, so the card can be filled before the members
    // are known.
    bannerBadge->Setup(guild.BadgeMask);
    header->Show(guild);
    nameText->SetPlayerText(guild.Name);
    requirementPlayerLevelText->SetText(std::to_string(guild.MinPlayerLevel));
    requirementLanguageText->SetPlayerText(guild.GetLanguageDisplayName());
    requirementTypeText->SetText(foundation::Localize(guild.GetRequirementTypeLocalizationKey()));
    joinButton->SetKey(guild.IsTypeApplicationsOnly() ? "apply_to_join" : "join");
    // A closed guild keeps the "join" text but its button is disabled.
    joinButton->SetType(guild.IsTypeClosed() ? ButtonType::Disabled : ButtonType::Primary);
}

GuildPopupViewController::GuildPopupViewController(GuildPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    OnClick(view.joinButton, &GuildPopupViewController::OnJoinClicked);
    // The button is hidden while the player has a guild. KeepDrawn holds this apart from
    // SetupGuild, since it depends on the player's guild and not on the one shown.
    KeepDrawn(*this, [this] { view_->joinButton->SetVisible(!Provider().GuildCache().HasGuild()); });
}

void GuildPopupViewController::Setup(metagame::GuildPtr guild, std::function<void()> guildJoined,
                                     std::function<void()> applicationSent) {
    guild_ = std::move(guild);
    guildJoined_ = std::move(guildJoined);
    applicationSent_ = std::move(applicationSent);
}

void GuildPopupViewController::Setup(const metagame::MetagameGuildClient::GuildDetails& guild,
                                     std::function<void()> guildJoined) {
    // No callback for an application is given here; TellOfApplication checks for that.
    Setup(guild.Guild, std::move(guildJoined), {});
    // With the members already set, UpdateView skips the request.
    guildMembers_ = guild.Members;
}

Task<> GuildPopupViewController::UpdateView() {
    // Without a guild there is nothing to show, so the screen closes at once.
    if (!guild_) co_return Close();
    view_->SetupGuild(*guild_);
    // Once fetched, the members are kept, and presenting the screen again sends no second request.
    // After a failure they remain unset, so the next presenting tries again.
    if (!guildMembers_) {
        view_->state->ShowLoading();
        const auto asking = Provider().GuildClient().GetGuild(guild_->Id, DismissCancellationToken());
        const auto details = co_await asking;
        if (!details) {
            view_->state->ShowFailed();
            co_return co_await Popups().ShowErrorPopup(details.Error.Message, DismissCancellationToken());
        }
        view_->state->Hide();
        // The fetched guild replaces the given one, so the member limit below and the checks in
        // OnJoinClicked use the newer data.
        guild_ = details.Data.Guild;
        guildMembers_ = details.Data.Members;
    }
    view_->header->membersText->SetText(OutOf(std::ssize(*guildMembers_), guild_->MaxMembers()));
    view_->header->activityPointsText->SetText(std::to_string(metagame::SumActivityPoints(*guildMembers_)));
    ShowGuildMembers(*view_->membersScroll, *guildMembers_, *this, nullptr,
                     Guard([this](metagame::GuildMemberPtr member) { OpenProfile(*this, member->PlayerId).Forget(); }));
}

Task<> GuildPopupViewController::OnJoinClicked() {
    if (guild_->IsTypeClosed()) co_return;
    // The level is worked out from the player's experience. A level equal to the minimum is
    // enough: with a minimum of 20, 19 is turned away and 20 goes on.
    if (Provider().ConfigCache().PlayerLevelConfig().GetLevel(Provider().PlayerCache().Exp()) < guild_->MinPlayerLevel)
        co_return Tips().ShowAlertMessageTip("error_not_meet_guild_level_requirement");
    // Reaching the limit already counts as full, so 30 of 30 stops here and closes the card.
    if (guild_->MembersCount >= guild_->MaxMembers()) {
        Tips().ShowAlertMessageTip("error_guild_already_full_unable_to_join");
        co_return Close();
    }

    const CancellationToken dismissed = DismissCancellationToken();
    const auto joining = WithLoadingFeedback(Provider().GuildClient().JoinGuild(guild_, dismissed), Popups());
    const metagame::Result<> joined = co_await joining;
    // An application that already exists also arrives as an error, so it is picked out before the
    // general failure and gets a tip instead of an error popup.
    if (joined.Error.Message == "error_guild_application_exists") co_return TellOfApplication(joined.Error.Message);
    if (!joined) {
        // Who has left a guild is told how long to wait.
        co_return co_await Popups().ShowErrorPopup(
            foundation::Localize(joined.Error.Message, guild_->HourTimeToRejoin()), dismissed);
    }

    // Only this tells whether the player is in. It also counts the joining for the quests.
    const Task<> refreshed = CallOrClose(Provider().GuildClient().RefreshGuild(dismissed));
    co_await refreshed;
    // The request went through, yet the player has no guild: it was taken as an application.
    if (!Provider().GuildCache().HasGuild()) co_return TellOfApplication("request_already_sent");
    Provider().GuildCache().TakeNewsOfEntry();
    Close();
    // Called after Close, and only once the cache holds the player's guild, so the listener can
    // rely on both.
    if (guildJoined_) guildJoined_();
}

void GuildPopupViewController::TellOfApplication(const std::string& message) {
    Tips().ShowAlertMessageTip(message);
    if (applicationSent_) applicationSent_();
}

}  // namespace ui
