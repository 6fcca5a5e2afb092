/*
 * Shows a waiting popup that offers a restart once it has had the focus for six seconds on end.
 * Gaining focus starts the wait, and losing it cancels the wait and hides the offer.
 */
#include "ui/framework/popups/store_waiting_popup.h"

#include "ui/framework/root/i_app_delegate.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(StoreWaitingPopupView, CanvasView, message, wayOut, restartButton)
SCREEN(StoreWaitingPopupViewController, "ShopWaitingPopupView")

StoreWaitingPopupViewController::StoreWaitingPopupViewController(StoreWaitingPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    OnClick(view_->restartButton, [this] { Context().AppDelegate().RestartGame(); });
}

void StoreWaitingPopupViewController::Setup(std::string_view message) {
    view_->message->SetVisible(!message.empty());
    view_->message->SetKey(message);
}

void StoreWaitingPopupViewController::FocusOut(bool willDismiss) {
    if (!willDismiss) view_->wayOut->SetActive(false);
}

Task<> StoreWaitingPopupViewController::OfferRestartLater() {
    constexpr double Patience = 6;
    // Losing focus after 4 seconds throws here, so the next line isn't reached; regaining it
    // starts a full 6 anew.
    co_await RealDelay(Patience, FocusOutCancellationToken());
    view_->wayOut->SetActive(true);
}

}  // namespace ui
