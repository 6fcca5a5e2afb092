#pragma once

#include <string>
#include <vector>

#include "ui/components/items/item_box_view_controller.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/facilities/gym/auto_ascend_popup_view_controller.h"
#include "ui/screens/facilities/gym/gym_view.h"
#include "ui/screens/heroes/common/hero_notices.h"

namespace ui {

// Where heroes rise a tier by having others merged into them: one by one, or all that a strategy finds.
class GymViewController final : public ViewControllerOf<GymView> {
public:
    GymViewController(GymView& view, UIContext& context);

private:
    using Strategy = AutoAscendPopupViewController::Strategy;

    void PresentImplementation() override;
    void DismissImplementation() override;

    void OnHeroCacheUpdated();
    void UpdateAscendButtonsVisibility();
    bool HasAscendable() const;

    void OnHeroPressed(const ItemPressedInfo& pressed);
    void TrySelectHero(const metagame::HeroPtr& hero);
    void SelectMainHero(const metagame::HeroPtr& hero);
    void UnselectHero(metagame::HeroPtr hero);
    void UnselectAllSelectedItems();
    void JumpScrollToHero(const metagame::Hero& hero);
    void JumpScrollToCheapMaterial();

    Task<> OnAscendButtonPressed();
    Task<bool> CheckPitchAfter(std::vector<AscensionInfo> ascensions);
    Task<> Celebrate(std::string heroId);
    bool ShouldStaySelected(const metagame::Hero& hero) const;
    Task<> ShowAutoAscendPopup(Strategy strategy);

    ItemBoxViewController& box_;
    HeroNotices& notices_;
    // As GymView::SetSelectedHeroes takes them.
    metagame::HeroList selectedHeroes_;
    // Of the strategy whose button is shown.
    std::vector<AscensionInfo> proposals_;
};

}  // namespace ui
