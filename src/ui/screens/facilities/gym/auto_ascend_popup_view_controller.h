#pragma once

#include <vector>

#include "foundation/ui/smart_text.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/facilities/gym/ascension_info.h"

namespace ui {

class AutoAscendPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> titleText, descriptionText;
    Ref<ScrollerGrid> scroller;
    Ref<Button> confirmButton;
};

// Lists what a strategy proposes, each with a tick. It answers yes when at least one is ticked, and ascends nobody.
class AutoAscendPopupViewController final : public ViewControllerOf<AutoAscendPopupView> {
public:
    enum class Strategy { AutoAscend, SmartAscend };

    AutoAscendPopupViewController(AutoAscendPopupView& view, UIContext& context);

    void Setup(Strategy strategy, std::vector<AscensionInfo> ascensionInfos);
    std::vector<AscensionInfo> Checked() const;

private:
    std::vector<AscensionInfo> ascensionInfos_;
};

}  // namespace ui
