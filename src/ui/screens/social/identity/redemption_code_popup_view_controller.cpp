/*
 * Sets the shared text popup up for codes of 3 to 100 characters and claims each confirmed one.
 * The popup stays open after a claim, with its field emptied for the next code.
 */
#include "ui/screens/social/identity/redemption_code_popup_view_controller.h"

#include "foundation/util/text_case.h"
#include "metagame/economy/redemption_codes/metagame_redemption_code_client.h"
#include "ui/framework/screen.h"

namespace ui {

SCREEN(RedemptionCodePopupViewController, "TextInputPopupView")

RedemptionCodePopupViewController::RedemptionCodePopupViewController(TextInputPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    view_->Setup({.Title = "redemption_code_popup_header",
                  .Picture = "redemptionTicket",
                  .Text = {},
                  .Placeholder = "insert_code_here",
                  .MaxCharactersMessage = "code_up_to_n_characters",
                  .MinCharacters = 3,
                  .MaxCharacters = 100});
    // Lower case makes "ABC12" and "abc12" the same code. Claim takes it by value, since this
    // temporary is gone by the time the coroutine resumes.
    Listen(view_->Confirmed, [this](const std::string& code) { Claim(foundation::ToLower(code)).Forget(); });
}

Task<> RedemptionCodePopupViewController::Claim(std::string code) {
    const auto busy = BeBusy();
    // A second confirmation during a running claim is dropped, so the button and the keyboard
    // can't send the same code twice.
    if (!busy) co_return;
    const metagame::RewardsOutput rewards = co_await Call(Provider().RedemptionCodeClient().ClaimRedemptionCode(code));
    view_->input->ClearInputText();
    Rewards().Play(rewards);
}

}  // namespace ui
