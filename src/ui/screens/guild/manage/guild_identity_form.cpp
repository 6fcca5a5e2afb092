/*
 * Fills a popup's name field and badge, and lets the player swap the badge through a second popup.
 * The badge is kept in guildBadgeInfo_ as well as drawn, since BadgeMask() reads the kept one,
 * while the name lives only in the input field.
 */
#include "ui/screens/guild/manage/guild_identity_form.h"

#include "ui/framework/screen.h"
#include "ui/screens/guild/manage/choose_guild_badge_popup_view_controller.h"
#include "ui/screens/guild/manage/guild_name_input.h"
#include "ui/screens/guild/screens.h"

namespace ui {

ELEMENT(GuildIdentityView, CanvasView, badge, nameInput, changeBadgeButton, confirmButton)

GuildIdentityForm::GuildIdentityForm(UIContext& context, GuildIdentityView& view)
    : ViewControllerComponent(context), view_(&view) {
    OnClick(view.changeBadgeButton, &GuildIdentityForm::OnChangeBadgeClicked);
}

void GuildIdentityForm::Setup(std::string name, const metagame::ClubBadgeInfo& badge) {
    view_->nameInput->Setup(GuildNameInput(std::move(name)));
    view_->badge->Setup(guildBadgeInfo_ = badge);
}

Task<> GuildIdentityForm::OnChangeBadgeClicked() {
    const auto popup = co_await CreateChooseGuildBadgePopupViewController(Factory(), FocusOutCancellationToken());
    popup->Setup(guildBadgeInfo_);
    const bool isChosen = co_await Ask(popup);
    // Without a choice, both the drawn and the kept badge stay as they were.
    if (isChosen) view_->badge->Setup(guildBadgeInfo_ = popup->Chosen());
}

}  // namespace ui
