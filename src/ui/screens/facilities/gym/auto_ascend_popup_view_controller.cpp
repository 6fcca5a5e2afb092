/*
 * Shows a list of proposed ascensions, one row each, and lets the player untick those that aren't
 * wanted. The controller owns the list: rows are filled from it by index, and a toggle writes its
 * state back into it. Confirming answers yes, after which the caller reads the ticked ones through
 * Checked and carries them out itself.
 */
#include "ui/screens/facilities/gym/auto_ascend_popup_view_controller.h"

#include <algorithm>

#include "ui/components/buttons/toggle_button.h"
#include "ui/components/heroes/tier_emblem.h"
#include "ui/components/items/item_view.h"
#include "ui/components/lists/list_row.h"
#include "ui/framework/screen.h"
#include "ui/screens/facilities/screens.h"

namespace ui {

class AutoAscendPopupItem final : public Widget, public ListRow {
public:
    Ref<ItemView> itemViewCurrentHero, itemViewFinalHero;
    std::vector<Ref<ItemView>> itemViewMergedHeroes;
    // Setup fills places 0 and 1, so the layout has to supply at least two.
    std::vector<Ref<TierEmblem>> emblems;  // before and after
    Ref<ToggleButton> checkButton;

    void Setup(const AscensionInfo& ascension, const metagame::HeroPtr& finalHero) {
        const ItemViewConfig flags = ItemViewConfig::ShowLevel | ItemViewConfig::HideNewIcon;
        // Heroes the player owns show their resonated level; the final hero is a mere preview and
        // goes without that flag.
        const ItemViewConfig owned = flags | ItemViewConfig::UseResonatedLevel;
        itemViewCurrentHero->Setup(ascension.CurrentHero, {}, {}, owned);
        for (std::size_t i = 0; i < itemViewMergedHeroes.size(); ++i) {
            // Rows have a fixed set of tiles. With two tiles and one merged hero, the second is
            // hidden and its missing hero isn't read.
            const bool isUsed = i < ascension.MergedHeroes.size();
            itemViewMergedHeroes[i]->SetVisible(isUsed);
            if (isUsed) itemViewMergedHeroes[i]->Setup(ascension.MergedHeroes[i], {}, {}, owned);
        }
        itemViewFinalHero->Setup(finalHero, {}, {}, flags);
        emblems[0]->Setup(ascension.CurrentHero->Tier());
        emblems[1]->Setup(finalHero->Tier());
        checkButton->SetState(ascension.IsChecked);
    }
};

ELEMENT(AutoAscendPopupItem, Widget, itemViewCurrentHero, itemViewMergedHeroes, itemViewFinalHero, emblems, checkButton)
ELEMENT(AutoAscendPopupView, CanvasView, titleText, descriptionText, scroller, confirmButton)
SCREEN(AutoAscendPopupViewController, "AutoAscendPopupView")

AutoAscendPopupViewController::AutoAscendPopupViewController(AutoAscendPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    OnClick(view.confirmButton, [this] {
        // With nothing ticked the popup gives a tip and no answer, so a yes means that Checked has
        // at least one entry.
        if (Checked().empty()) return Tips().ShowAlertMessageTip("no_ascension_selected");
        Answer(true);
    });
}

void AutoAscendPopupViewController::Setup(Strategy strategy, std::vector<AscensionInfo> ascensionInfos) {
    // Stored before the scroller is set up, because its rows read from this member and not from
    // the argument.
    ascensionInfos_ = std::move(ascensionInfos);
    const bool isSmart = strategy == Strategy::SmartAscend;
    view_->titleText->SetKey(isSmart ? "smart_ascend" : "auto_ascend");
    view_->descriptionText->SetKey(isSmart ? "auto_smart_description" : "auto_ascend_description");
    view_->scroller->Setup<AutoAscendPopupItem>(
        ascensionInfos_.size(), Guard([this](AutoAscendPopupItem& row, int index) {
            const auto at = static_cast<std::size_t>(index);
            row.Setup(ascensionInfos_[at], CreateFinalHero(ascensionInfos_[at], Provider()));
            // The handler keeps the index and changes the stored entry, so a row that is set up
            // again for that index shows the player's last choice.
            row.Keep(row.checkButton->OnToggle().Subscribe(
                Guard([this, at](bool isOn) { ascensionInfos_[at].IsChecked = isOn; })));
        }));
}

std::vector<AscensionInfo> AutoAscendPopupViewController::Checked() const {
    std::vector<AscensionInfo> checked;
    // Copies, in list order, so the popup's own list stays whole and this can be called more than
    // once.
    std::ranges::copy_if(ascensionInfos_, std::back_inserter(checked), &AscensionInfo::IsChecked);
    return checked;
}

}  // namespace ui
