#pragma once

#include <string_view>

#include "foundation/ui/smart_text.h"
#include "ui/framework/view_controller.h"

namespace ui {

class InfoPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> headerText, messageText;
    Ref<Node> sheet;
};

// What an info button opens: a title and a text of any length.
class InfoPopupViewController final : public ViewControllerOf<InfoPopupView> {
public:
    using ViewControllerOf::ViewControllerOf;

    void AddTabInfo(std::string_view tabTitle, std::string_view tabMessage);
};

}  // namespace ui
