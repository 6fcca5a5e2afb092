#include "ui/framework/popups/info_popup.h"

#include "ui/framework/screen.h"

namespace ui {

ELEMENT(InfoPopupView, CanvasView, headerText, messageText)
SCREEN(InfoPopupViewController, "InfoPopupView")

void InfoPopupViewController::AddTabInfo(std::string_view tabTitle, std::string_view tabMessage) {
    view_->headerText->SetKey(tabTitle);
    view_->messageText->SetKey(tabMessage);
}

}  // namespace ui
