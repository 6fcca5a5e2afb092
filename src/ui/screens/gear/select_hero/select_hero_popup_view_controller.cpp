/*
 * Lets the player pick one hero from a list and hands the pick to a callback. Setup fills the
 * getter that the item box reads, stores the callback and makes a first selection. Later presses
 * in the box go through the same Select, which moves the mark and redraws the figure, name and
 * tier.
 */
#include "ui/screens/gear/select_hero/select_hero_popup_view_controller.h"

#include "foundation/localization/game_localization_extensions.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/framework/screen.h"
#include "ui/screens/heroes/common/hero_facts.h"

namespace ui {

ELEMENT(SelectHeroPopupView, CanvasView, heroesBoxView, factionFilterView, confirmButton, stage, figure, nameLabel,
        tierLabel)
SCREEN(SelectHeroPopupViewController, "SelectHeroPopupView")

SelectHeroPopupViewController::SelectHeroPopupViewController(SelectHeroPopupView& view, UIContext& context)
    : ViewControllerOf(view, context),
      box_(AddComponent<ItemBoxViewController>(
          *view.heroesBoxView, nullptr, ItemSource{.Getter = heroes_, .Filter = view.factionFilterView->HeroFilter()},
          ItemViewConfig::ShowLevel | ItemViewConfig::HideNewIcon)) {
    Listen(box_.ItemPressed,
           [this](const ItemPressedInfo& pressed) { Select(std::dynamic_pointer_cast<metagame::Hero>(pressed.Item)); });
    OnClick(view.confirmButton, [this] {
        if (confirm_) confirm_(selected_);
    });
}

void SelectHeroPopupViewController::Setup(const metagame::HeroList& heroes, std::size_t selectedIndex,
                                          Confirm onConfirm) {
    heroes_->SetItems({heroes.begin(), heroes.end()});
    confirm_ = std::move(onConfirm);
    // An index past the end falls back to the first hero: with 3 heroes, index 5 gives heroes[0].
    // An empty list gives null, which the callback then receives on a confirmation.
    Select(heroes.empty() ? nullptr : heroes[selectedIndex < heroes.size() ? selectedIndex : 0]);
}

void SelectHeroPopupViewController::Select(metagame::HeroPtr hero) {
    // Pointers are compared, so another object for the same hero counts as a new selection.
    if (hero == selected_) return;
    if (selected_) box_.UnselectItem(*selected_, true);
    selected_ = std::move(hero);
    view_->stage->SetActive(selected_ != nullptr);
    if (!selected_) return;
    box_.SelectItem(*selected_, true);
    view_->figure->Set3dAsset(ToHeroUIAssetName(*selected_));
    view_->nameLabel->SetText(foundation::ToLocalizedHeroName(selected_->HeroKey()));
    view_->tierLabel->SetText(foundation::ToLocalizedTierName(selected_->TierNum()));
    view_->tierLabel->SetColor(GetTierTextColor(selected_->Tier()));
}

}  // namespace ui
