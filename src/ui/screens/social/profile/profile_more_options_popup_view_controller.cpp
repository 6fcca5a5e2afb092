/*
 * Creates a button for each action the caller supplies and closes the popup when a clicked action
 * yields true.
 */
#include "ui/screens/social/profile/profile_more_options_popup_view_controller.h"

#include "engine/views/views.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(ProfileMoreOptionsPopupView, CanvasView, buttonListParent)
SCREEN(ProfileMoreOptionsPopupViewController, "ProfileMoreOptionsPopupView")

void ProfileMoreOptionsPopupViewController::Setup(const std::vector<ButtonInfo>& buttonInfos) {
    // A repeated Setup replaces the earlier buttons instead of adding to them.
    for (const auto& button : std::exchange(smartButtons_, {})) button->Owner().Destroy();
    for (const ButtonInfo& info : buttonInfos) {
        SmartButton& button =
            *Views::Current().Create("ProfileOptionButton", *view_->buttonListParent).Get<SmartButton>();
        button.SetKey(info.Text);
        button.SetType(info.ButtonType);
        // info is captured by value because the caller's vector may be gone by the time of a
        // click. An entry without an action gets no handler.
        if (info.Clicked) OnClick(button, [this, info] { return OnButtonClicked(info); });
        smartButtons_.emplace_back(&button);
    }
}

Task<> ProfileMoreOptionsPopupViewController::OnButtonClicked(ButtonInfo info) {
    const auto busy = BeBusy();
    const Task<bool> action = info.Clicked();
    const bool isDone = co_await action;
    if (isDone) Close();
}

}  // namespace ui
