#include "ui/framework/popups/store_waiting_popup.h"

#include "ui/framework/root/i_app_delegate.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(StoreWaitingPopupView, CanvasView, message, wayOut, restartButton)
SCREEN(StoreWaitingPopupViewController)

void StoreWaitingPopupViewController::Setup(std::string_view message) {
    view_->message->SetVisible(!message.empty());
    view_->message->SetText(message);
}

Task<> StoreWaitingPopupViewController::OfferRestartLater() {
    constexpr double Patience = 6;
    OnClick(view_->restartButton, [this] { Context().AppDelegate().RestartGame(); });
    co_await RealDelay(Patience, DismissCancellationToken());
    view_->wayOut->SetActive(true);
}

}  // namespace ui
