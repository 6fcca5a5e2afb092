#pragma once

#include <functional>
#include <string>
#include <vector>

#include "ui/components/buttons/smart_button.h"
#include "ui/framework/view_controller.h"

namespace ui {

class ProfileMoreOptionsPopupView final : public CanvasView {
public:
    struct ButtonInfo {
        std::string Text;
        ui::ButtonType ButtonType = ui::ButtonType::Secondary;
        // True closes the popup.
        std::function<Task<bool>()> Clicked = {};
    };

    Ref<Node> buttonListParent;
};

// What else can be done about a player: a button for each of the caller's actions.
class ProfileMoreOptionsPopupViewController final : public ViewControllerOf<ProfileMoreOptionsPopupView> {
public:
    using ButtonInfo = ProfileMoreOptionsPopupView::ButtonInfo;
    using ViewControllerOf::ViewControllerOf;

    void Setup(const std::vector<ButtonInfo>& buttonInfos);

private:
    Task<> OnButtonClicked(ButtonInfo info);

    std::vector<Ref<SmartButton>> smartButtons_;
};

}  // namespace ui
