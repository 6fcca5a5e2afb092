#include "ui/screens/gear/select_hero/select_hero_popup_view_controller.h"

#include "ui/framework/screen.h"

namespace ui {

ELEMENT(SelectHeroPopupView, CanvasView, heroesBoxView, factionFilterView, confirmButton)
SCREEN(SelectHeroPopupViewController)

SelectHeroPopupViewController::SelectHeroPopupViewController(SelectHeroPopupView& view, UIContext& context)
    : ViewControllerOf(view, context),
      box_(AddComponent<ItemBoxViewController>(
          *view.heroesBoxView, nullptr, ItemSource{.Getter = heroes_, .Filter = view.factionFilterView->HeroFilter()},
          ItemViewConfig::ShowLevel | ItemViewConfig::HideNewIcon |
              ItemViewConfig::DontResetScrollWhenItemGetterUpdate)) {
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
    Select(heroes.empty() ? nullptr : heroes[selectedIndex < heroes.size() ? selectedIndex : 0]);
}

void SelectHeroPopupViewController::Select(metagame::HeroPtr hero) {
    if (hero == selected_) return;
    if (selected_) box_.UnselectItem(*selected_, true);
    selected_ = std::move(hero);
    if (selected_) box_.SelectItem(*selected_, true);
}

}  // namespace ui
