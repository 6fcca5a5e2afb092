#pragma once

#include <vector>

#include "foundation/ui/smart_text.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/store/contextual/deal_selection.h"

namespace ui {

class DealSlotButton;
class ItemList;
class SmartButton;

class DealSlotsPopupView final : public CanvasView {
public:
    std::vector<Ref<DealSlotButton>> slotsButtons;
    Ref<ItemList> options;
    Ref<foundation::SmartText> itemName, itemDescription;
    Ref<SmartButton> confirmButton;
};

// Lets the player choose the reward of each slot of a deal that offers several. Answers yes with all of them chosen.
class DealSlotsPopupViewController final : public ViewControllerOf<DealSlotsPopupView> {
public:
    DealSlotsPopupViewController(DealSlotsPopupView& view, UIContext& context);

    // All of the deal's slots; the fixed ones aren't shown.
    void Setup(std::vector<metagame::ContextualDealMetadata::Slot> slots, DealSelection selection, int activeSlot);
    const DealSelection& Selection() const { return selection_; }

private:
    void ShowSlot(std::size_t slot);
    void SelectOption(std::int32_t option);
    // Null while the slot is open.
    std::shared_ptr<metagame::IItem> GetChoice(std::size_t slot) const;
    void OnConfirmClicked();

    std::vector<metagame::ContextualDealMetadata::Slot> slots_;
    DealSelection selection_;
    std::size_t currentSlot_ = 0;
};

}  // namespace ui
