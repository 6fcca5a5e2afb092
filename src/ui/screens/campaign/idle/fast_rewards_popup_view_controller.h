#pragma once

#include <cstdint>

#include "foundation/ui/smart_text.h"
#include "ui/framework/view_controller.h"

namespace ui {

class PriceButton;

class FastRewardsPopupView final : public CanvasView {
public:
    Ref<PriceButton> collectButton;
    Ref<foundation::SmartText> timerValue, descriptionLabel, usesLeftLabel;
};

// Sells hours of idle rewards at once, a few times a day.
class FastRewardsPopupViewController final : public ViewControllerOf<FastRewardsPopupView> {
public:
    FastRewardsPopupViewController(FastRewardsPopupView& view, UIContext& context);

private:
    void PresentImplementation() override;

    void Draw();
    void Tick();
    Task<> Collect();

    std::int32_t lastResetTimer_ = 0;
};

}  // namespace ui
