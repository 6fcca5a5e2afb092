/*
 * Sets the shared text popup up for a club name of 3 to 12 characters, and passes the confirmed
 * name to the caller's callback or, if there is none, to ChangeClubName.
 */
#include "ui/screens/social/identity/choose_club_name_popup_view_controller.h"

#include "engine/device/guid.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "ui/framework/screen.h"
#include "ui/screens/social/identity/club_identity.h"

namespace ui {

SCREEN(ChooseClubNamePopupViewController, "TextInputPopupView")

ChooseClubNamePopupViewController::ChooseClubNamePopupViewController(TextInputPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    const metagame::MetagamePlayerCache& player = Provider().PlayerCache();
    // Seven characters and four from the GUID make 11, which stays within the limit of 12 below.
    if (!player.IsServerNameSet()) randomClubName_ = "Player#" + RandomGuid().substr(0, 4);
    view_->Setup({.Title = "choose_club_name_popup_header",
                  .Picture = "clubNameSign",
                  .Text = player.IsServerNameSet() ? player.Name() : randomClubName_,
                  .Placeholder = "insert_name_here",
                  .MaxCharactersMessage = "club_name_up_to_n_characters",
                  .MinCharacters = 3,
                  .MaxCharacters = 12,
                  .ClosesBeside = false});
    Listen(view_->Confirmed, &ChooseClubNamePopupViewController::OnConfirmSuccess);
}

void ChooseClubNamePopupViewController::OnConfirmSuccess(const std::string& name) {
    // The callback replaces the change of name, so a caller who sets one has to save the name. The
    // name counts as random only if it was confirmed exactly as offered.
    if (notifyConfirm_)
        notifyConfirm_({name, name == randomClubName_});
    else
        ChangeClubName(Context(), name);
    Answer();
}

}  // namespace ui
