#pragma once

#include <cstdint>

#include "foundation/ui/smart_text.h"
#include "ui/components/amounts/progress_bar_view.h"
#include "ui/framework/view_controller.h"

namespace ui {

class SummonLockedPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> messageTopText, messageBottomText;
    Ref<ProgressBarView> progress;
};

// How many summons are still missing until the stargazing room opens.
class SummonLockedPopupViewController final : public ViewControllerOf<SummonLockedPopupView> {
public:
    using ViewControllerOf::ViewControllerOf;

    void Setup(std::int64_t currentAmount, std::int64_t milestoneAmount);
};

}  // namespace ui
