#pragma once

#include "metagame/heroes/hero/hero.h"
#include "ui/components/input/faction_filter_view.h"
#include "ui/components/items/item_box_view_controller.h"
#include "ui/framework/view_controller.h"

namespace ui {

class AssetHeroDetailsUIHandler;

class SelectHeroPopupView final : public CanvasView {
public:
    Ref<ItemBoxView> heroesBoxView;
    Ref<FactionFilterView> factionFilterView;
    Ref<Button> confirmButton;
    // The hero who is selected.
    Ref<Node> stage;
    Ref<AssetHeroDetailsUIHandler> figure;
    Ref<Label> nameLabel, tierLabel;
};

// One of some heroes. It never closes itself on a confirmation: that is for the callback.
class SelectHeroPopupViewController final : public ViewControllerOf<SelectHeroPopupView> {
public:
    // Gets null when there was nobody to choose.
    using Confirm = std::function<void(metagame::HeroPtr)>;

    SelectHeroPopupViewController(SelectHeroPopupView& view, UIContext& context);

    void Setup(const metagame::HeroList& heroes, Confirm onConfirm) { Setup(heroes, 0, std::move(onConfirm)); }
    void Setup(const metagame::HeroList& heroes, std::size_t selectedIndex, Confirm onConfirm);

private:
    void PresentImplementation() override { view_->factionFilterView->Setup(); }
    void Select(metagame::HeroPtr hero);

    std::shared_ptr<metagame::ListItemGetter> heroes_ = std::make_shared<metagame::ListItemGetter>();
    ItemBoxViewController& box_;
    metagame::HeroPtr selected_;
    Confirm confirm_;
};

}  // namespace ui
