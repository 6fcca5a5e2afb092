#pragma once

#include <string_view>

#include "foundation/ui/smart_text.h"
#include "ui/framework/view_controller.h"

namespace ui {

class StoreWaitingPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> message;
};

// A spinner over everything, while the server takes its time. The player can't close it.
class StoreWaitingPopupViewController final : public ViewControllerOf<StoreWaitingPopupView> {
public:
    using ViewControllerOf::ViewControllerOf;

    void Setup(std::string_view message);

private:
    void BackButtonImplementation() override {}
};

}  // namespace ui
