#pragma once

#include <string_view>

#include "foundation/ui/smart_text.h"
#include "ui/framework/view_controller.h"

namespace ui {

class StoreWaitingPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> message;
    Ref<Node> wayOut;
    Ref<Button> restartButton;
};

// A spinner over everything, while the server takes its time. The player can't close it, but a request waits for its
// answer without end, through every reconnect, and the player needn't: after a while it offers to restart the game.
class StoreWaitingPopupViewController final : public ViewControllerOf<StoreWaitingPopupView> {
public:
    StoreWaitingPopupViewController(StoreWaitingPopupView& view, UIContext& context);

    void Setup(std::string_view message);

private:
    // Under another popup, such as the payment's, it is the player who takes their time.
    void FocusIn() override { OfferRestartLater().Forget(); }
    void FocusOut(bool willDismiss) override;
    Task<> OfferRestartLater();
    void BackButtonImplementation() override {}
};

}  // namespace ui
