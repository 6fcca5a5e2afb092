#pragma once

#include <string>
#include <vector>

#include "ui/components/amounts/cost_info.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/popups/consume/time_consumable_choice.h"

namespace ui {

class ScrollerGrid;
class SmartButton;

class UseTimeConsumablesPopupView final : public CanvasView {
public:
    Ref<Node> shelf;
    Ref<ScrollerGrid> scrollerGrid;
    Ref<CostBarView> costBarView;
    Ref<SmartButton> bagButton, confirmButton;
};

// Makes up for what a price lacks with hours of idle rewards from the bag.
class UseTimeConsumablesPopupViewController final : public ViewControllerOf<UseTimeConsumablesPopupView> {
public:
    UseTimeConsumablesPopupViewController(UseTimeConsumablesPopupView& view, UIContext& context);

    void Setup(std::vector<metagame::Currency> costs, std::vector<std::string> timeConsumableTypes);

private:
    void PresentImplementation() override;
    void DismissImplementation() override;

    // Forgets what the player has chosen.
    void Preselect();
    void Draw();
    void Change(std::size_t index, std::int64_t by);
    // The costs, each with the balance that the choice would lead to.
    std::vector<CostBarView::CostData> GetCostDataList() const;
    Task<> Confirm();

    std::vector<metagame::Currency> costs_;
    std::vector<std::string> timeConsumableTypes_;
    TimeConsumableChoice choice_;
};

}  // namespace ui
