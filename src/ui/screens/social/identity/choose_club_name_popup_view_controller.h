#pragma once

#include <functional>
#include <string>

#include "ui/framework/view_controller.h"
#include "ui/screens/social/identity/text_input_popup_view.h"

namespace ui {

// Asks what the club shall be called. A club without a name is offered one.
class ChooseClubNamePopupViewController final : public ViewControllerOf<TextInputPopupView> {
public:
    struct ConfirmResult {
        std::string ClubName;
        bool IsRandomClubName = false;
    };

    ChooseClubNamePopupViewController(TextInputPopupView& view, UIContext& context);

    // For a caller who has more to do than to rename the club, and does that too.
    void Setup(std::function<void(const ConfirmResult&)> onConfirm) { notifyConfirm_ = std::move(onConfirm); }

private:
    void OnConfirmSuccess(const std::string& name);

    std::string randomClubName_;  // empty for a club that has a name
    std::function<void(const ConfirmResult&)> notifyConfirm_;
};

}  // namespace ui
