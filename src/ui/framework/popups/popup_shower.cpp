/*
 * Opens the common popups and turns the player's choice into the result of a task. Each kind is
 * created through the factory, set up with actions that answer it, and then handed to Ask, which
 * puts it before the player and waits. The shorter confirmation overloads end in the longest one,
 * and errors and infos share ShowMessage. Cancelling is dealt with in Ask alone.
 */
#include "ui/framework/popups/popup_shower.h"

#include "ui/framework/factory/screen_roles.h"
#include "ui/framework/factory/view_controller_factory.h"
#include "ui/framework/popups/generic_popup.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/popups/store_waiting_popup.h"
#include "ui/framework/tips/i_tip_shower.h"
#include "ui/framework/vc_presenter.h"
#include "ui/screens/popups/screens.h"

namespace ui {

namespace {

// The popup keeps its actions, so they mustn't keep it.
std::function<void()> Answering(const ScreenPtr<>& popup, bool yes) {
    return [screen = popup.Get(), yes] { screen->Answer(yes); };
}

}  // namespace

PopupShower::PopupShower(UIContext& context) : context_(context) {
    EndWith(context.Token());
}

Task<bool> PopupShower::ShowConfirmationPopup(std::string message, CancellationToken token) {
    return ShowConfirmationPopup("notice", std::move(message), std::move(token));
}

Task<bool> PopupShower::ShowConfirmationPopup(std::string title, std::string message, CancellationToken token) {
    return ShowConfirmationPopup(std::move(title), std::move(message), "btn_cancel", "btn_confirm", std::move(token));
}

Task<bool> PopupShower::ShowConfirmationPopup(std::string title, std::string message, std::string buttonCancelText,
                                              std::string buttonConfirmText, CancellationToken token) {
    const auto popup = co_await CreateGenericPopupViewController(context_.VcFactory(), token);
    // The first button is the cancel one, so the back key and a tap beside the popup answer no.
    popup->Setup(title, message, BackBehaviour::UseButton1,
                 ButtonData::TertiaryButton(buttonCancelText, Answering(popup, false)),
                 ButtonData::PrimaryButton(buttonConfirmText, Answering(popup, true)));
    popup->ShowEmblem("emblemQuestion");
    const Task<bool> answer = Ask(popup, token);
    co_return co_await answer;
}

Task<> PopupShower::ShowErrorPopup(std::string message, CancellationToken token) {
    return ShowMessage(true, message.empty() ? "error_generic_desc" : message, "error_generic_button",
                       std::move(token));
}

Task<> PopupShower::ShowInfoPopup(std::string message, std::string button, CancellationToken token) {
    return ShowMessage(false, std::move(message), std::move(button), std::move(token));
}

Task<> PopupShower::ShowMessage(bool isFailure, std::string message, std::string button, CancellationToken token) {
    const auto popup = co_await CreateGenericPopupViewController(context_.VcFactory(), token);
    // Going back counts as pressing the only button; the answer is the same either way and is
    // dropped below.
    popup->Setup(isFailure ? "error_header" : "notice", message, BackBehaviour::UseButton1,
                 ButtonData::PrimaryButton(button, Answering(popup, true)));
    popup->ShowEmblem(isFailure ? "emblemError" : "emblemNotice");
    if (isFailure) {
        popup->MarkAsFailure();
        // The log-in after a refused step may have told of it just now.
        context_.TipShower().HideAlertMessageTip();
    }
    const Task<bool> answer = Ask(popup, token);
    co_await answer;
}

Task<bool> PopupShower::ShowSpendCurrencyPopup(std::string message, std::shared_ptr<metagame::IItem> cost,
                                               CancellationToken token) {
    // Kept as a plain screen, with the interface asked for only to set it up. It gets just a yes
    // action: no is what comes when it goes away without a press.
    const ScreenPtr<> popup = co_await CreateSpendCurrencyPopupViewController(context_.VcFactory(), token);
    popup.As<ISpendCurrencyPopup>()->Setup(message, cost, Answering(popup, true));
    const Task<bool> answer = Ask(popup, token);
    co_return co_await answer;
}

Task<> PopupShower::ShowLoadingPopup(CancellationToken token) {
    const auto popup = co_await CreateStoreWaitingPopupViewController(context_.VcFactory(), token);
    // An empty message hides the label, which leaves the waiting popup without a text.
    popup->Setup({});
    const Task<bool> gone = Ask(popup, token);
    co_await gone;
    // Reached when the popup went away without the token being cancelled. Callers still see a
    // cancelled wait, so this task never completes normally.
    throw TaskCancelled();
}

Task<bool> PopupShower::Ask(ScreenPtr<> popup, CancellationToken token) {
    // Creating the popup took a wait of its own, during which the token may have been cancelled;
    // then it must not be presented at all.
    token.ThrowIfCancelled();
    // Ends the wait on whichever comes first, the answer or the cancelled token.
    const Task<bool> answer = WithToken(context_.Presenter().Ask(popup), token);
    try {
        co_return co_await answer;
    } catch (const TaskCancelled&) {
        // Only this one: others may have come above it.
        if (!LifeToken().IsCancelled()) context_.Presenter().Remove(*popup);
        // Passed on after the popup has been removed, so the caller's own wait ends cancelled too.
        throw;
    }
}

}  // namespace ui
