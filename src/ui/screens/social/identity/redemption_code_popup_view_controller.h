#pragma once

#include <string>

#include "ui/framework/view_controller.h"
#include "ui/screens/social/identity/text_input_popup_view.h"

namespace ui {

// Trades codes for what they hold, one after the other.
class RedemptionCodePopupViewController final : public ViewControllerOf<TextInputPopupView> {
public:
    RedemptionCodePopupViewController(TextInputPopupView& view, UIContext& context);

private:
    Task<> Claim(std::string code);
};

}  // namespace ui
