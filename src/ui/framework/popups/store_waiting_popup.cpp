#include "ui/framework/popups/store_waiting_popup.h"

#include "ui/framework/screen.h"

namespace ui {

ELEMENT(StoreWaitingPopupView, CanvasView, message)
SCREEN(StoreWaitingPopupViewController)

void StoreWaitingPopupViewController::Setup(std::string_view message) {
    view_->message->SetVisible(!message.empty());
    view_->message->SetText(message);
}

}  // namespace ui
