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

// A spinner over everything, while the server takes its time. The player can't close it.
class StoreWaitingPopupViewController final : public ViewControllerOf<StoreWaitingPopupView> {
public:
    using ViewControllerOf::ViewControllerOf;

    void Setup(std::string_view message);
    // A request waits for its answer without end, through every reconnect. The player needn't.
    Task<> OfferRestartLater();

private:
    void BackButtonImplementation() override {}
};

}  // namespace ui
