#include "ui/framework/popups/info_popup.h"

#include <algorithm>

#include "ui/framework/screen.h"

namespace ui {

ELEMENT(InfoPopupView, CanvasView, headerText, messageText, sheet)
SCREEN(InfoPopupViewController, "InfoPopupView")

void InfoPopupViewController::AddTabInfo(std::string_view tabTitle, std::string_view tabMessage) {
    view_->headerText->SetKey(tabTitle);
    view_->messageText->SetKey(tabMessage);
    // The sheet is as high as its text; only what the screen has no room for scrolls.
    constexpr float TextWidth = 756, Margins = 76, Highest = 1400;
    const float height = view_->messageText->PreferredSize(TextWidth).y + Margins;
    RectTransform::Of(*view_->sheet).SetSize(Axis::Vertical, std::min(height, Highest));
}

}  // namespace ui
