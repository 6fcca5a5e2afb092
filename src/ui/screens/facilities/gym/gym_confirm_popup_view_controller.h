#pragma once

#include <vector>

#include "foundation/ui/smart_text.h"
#include "ui/components/heroes/tier_emblem.h"
#include "ui/components/items/item_list.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/facilities/gym/ascension_info.h"

namespace ui {

class GymConfirmPopupView final : public CanvasView {
public:
    // Two of each: before and after.
    std::vector<Ref<TierEmblem>> emblems;
    std::vector<Ref<ItemView>> heroButtons;
    std::vector<Ref<foundation::SmartText>> powers, maxLevels, attacks, defences;
    Ref<ItemList> consumables;
    Ref<Button> confirmButton;
};

// Compares a hero with what it would become, and answers whether the player wants that.
class GymConfirmPopupViewController final : public ViewControllerOf<GymConfirmPopupView> {
public:
    GymConfirmPopupViewController(GymConfirmPopupView& view, UIContext& context);

    void Setup(const AscensionInfo& ascension);

private:
    void ShowHero(std::size_t side, const metagame::HeroPtr& hero);
    Task<> Confirm();

    // Those that would be used up where lesser heroes could do.
    metagame::HeroList wastedElites_;
};

}  // namespace ui
