/*
 * Declares the parts of the enhancement screen: cells for the grid, rows for the attributes, and
 * the view that holds them. The view draws from a selection handed to it and keeps none of its
 * own, so its owner must call ShowPreview again after each change. Clicks are wired up outside
 * these classes.
 */
#pragma once

#include "engine/motion/particles.h"
#include "ui/components/amounts/cost_info.h"
#include "ui/components/amounts/progress_bar_view.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/buttons/toggle_button.h"
#include "ui/components/items/item_view.h"
#include "ui/components/lists/list_row.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/view.h"
#include "ui/screens/gear/enhance/enhancement_selection.h"

namespace ui {

// A kind of token or gear in the grid, with how many of it are picked.
class GearEnhancementButton final : public Widget, public ListRow {
public:
    Ref<ItemView> itemView;
    Ref<foundation::SmartText> amountText;
    Ref<Button> decrementButton;

    // Refreshes just the count and the decrement button, so it can run after each pick without
    // setting up the item again.
    void UpdateView(const EnhancementSelection::Entry& entry);
};

// One figure of the piece, and what it would be.
class GearAttributeRow final : public Widget {
public:
    Ref<foundation::SmartText> nameText, valueText, nextLevelValueText;
    // Switched on when the selection reaches a higher grade than the piece has.
    Ref<Node> nextLevel;
};

class GearEnhancementView final : public CanvasView {
public:
    Ref<ItemView> itemView;
    Ref<foundation::SmartText> gearNameText, currentGradeText, nextGradeText;
    Ref<Button> gradeInfoButton;
    Ref<ProgressBarView> progressBar;
    Ref<ScrollerGrid> scrollerGrid;
    Ref<CostInfo> costInfo;
    Ref<SmartButton> autoSelectButton, confirmButton;
    // While this is on, mythic entries are refused as material.
    Ref<ToggleButton> cantSelectMythicGearToggleButton;
    // In order of grade: the first stands for grade 1.
    std::vector<Ref<AssetSpriteHandler>> stars;
    // Filled from the front; the number of rows limits how many stats can be shown.
    std::vector<Ref<GearAttributeRow>> attributeInfos;
    std::vector<Ref<Particles>> enhancementEffects;

    // All but the grid and the cost.
    void ShowPreview(const EnhancementSelection& selection, TipRegister& tips);
    void PlayEnhancementVFX();

private:
    void ShowStars(const EnhancementSelection& selection);
    void ShowAttributes(const EnhancementSelection& selection, TipRegister& tips);
    void ShowProgress(const EnhancementSelection& selection);
};

}  // namespace ui
