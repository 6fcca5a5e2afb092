/*
 * Fills a scrolling list with one cell per step, each with a title, an optional icon and its
 * prizes. Setup hands the rows to the scroller's callback, which fills a cell by its index.
 */
#include "ui/screens/popups/rewards/reward_list_popup_view_controller.h"

#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/items/item_list.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/screen.h"

namespace ui {

class RewardListPopupCell final : public Widget {
public:
    Ref<Picture> ground;
    Ref<AssetSpriteHandler> iconImage;
    Ref<foundation::SmartText> titleText;
    Ref<ItemList> itemList;

    void Setup(const IRewardListPopup::CellInfo& row, ITipShower& tips) const {
        ground->SetSpriteKey(row.HasCollected ? "cardDone" : "card");
        titleText->SetText(row.Title);
        // A row without a sprite hides its icon, so a reused cell doesn't keep showing the one
        // from another row.
        iconImage->SetVisible(!row.Sprite.empty());
        iconImage->SetSprite(row.Sprite);
        itemList->Show(
            row.RewardItems, tips,
            ItemViewConfig::HideNewIcon | (row.HasCollected ? ItemViewConfig::IsSelected : ItemViewConfig::None));
    }
};

ELEMENT(RewardListPopupCell, Widget, ground, iconImage, titleText, itemList)
ELEMENT(RewardListPopupView, CanvasView, titleText, scroller)
SCREEN(RewardListPopupViewController, "RewardListPopupView")

void RewardListPopupViewController::Setup(std::string title, std::vector<CellInfo> rows) {
    view_->titleText->SetKey(title);
    // Counted before the call below, because the rows are moved into the callback there and the
    // order in which arguments are evaluated isn't fixed.
    const std::size_t count = rows.size();
    view_->scroller->Setup<RewardListPopupCell>(
        count, true, Guard([this, rows = std::move(rows)](RewardListPopupCell& cell, int index) {
            cell.Setup(rows[static_cast<std::size_t>(index)], Tips());
        }));
}

}  // namespace ui
