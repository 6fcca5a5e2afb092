#include "ui/framework/popups/info_popup.h"

#include <algorithm>

#include "ui/framework/screen.h"

namespace ui {

ELEMENT(InfoPopupView, CanvasView, headerText, messageText, sheet)
SCREEN(InfoPopupViewController, "InfoPopupView")

void InfoPopupViewController::AddTabInfo(std::string_view tabTitle, std::string_view tabMessage) {
    view_->headerText->SetKey(tabTitle);
    view_->messageText->SetKey(tabMessage);
    // The sheet grows with its text; what is longer than that scrolls.
    constexpr float TextWidth = 768, Margins = 76, Lowest = 200, Highest = 1200;
    const float height = view_->messageText->PreferredSize(TextWidth).y + Margins;
    RectTransform::Of(*view_->sheet).SetSize(Axis::Vertical, std::clamp(height, Lowest, Highest));
}

}  // namespace ui
