#pragma once

#include "foundation/ui/smart_text.h"
#include "ui/components/items/item_list.h"
#include "ui/framework/view_controller.h"

namespace ui {

class ForestRunStagePopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> stageNumberText;
    std::vector<Ref<Node>> starImages;
    std::vector<Ref<Label>> heroesForStar;
    Ref<ItemList> rewardsList;
    Ref<Button> beginButton;
};

// A stage of the forest with its stars and rewards. It answers yes when the player begins it.
class ForestRunStagePopupViewController final : public ViewControllerOf<ForestRunStagePopupView> {
public:
    ForestRunStagePopupViewController(ForestRunStagePopupView& view, UIContext& context);

    void Setup(std::int32_t stageId);

private:
    void PresentImplementation() override;
};

}  // namespace ui
