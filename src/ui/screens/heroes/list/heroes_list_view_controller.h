#pragma once

#include "foundation/ui/smart_text.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/components/input/faction_filter_view.h"
#include "ui/components/items/item_box_view_controller.h"
#include "ui/framework/tab_view_controller.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

class GemsOffer;

class HeroesListView final : public CanvasView {
public:
    Ref<ItemBoxView> itemBoxView;
    Ref<FactionFilterView> factionFilterView;
    Ref<foundation::SmartText> heroSlotsLabel;
    Ref<Button> purchaseSlotsButton;
    std::vector<Ref<AssetHeroDetailsUIHandler>> bestHeroes;
};

// The club's heroes, the strongest first, and the room that there is for more.
class HeroesListViewController final : public TabViewController<HeroesListView>, public IOnboardingViewController {
public:
    HeroesListViewController(HeroesListView& view, UIContext& context);

    std::string Name() const override;
    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    void PresentImplementation() override { view_->factionFilterView->Setup(); }
    void FocusIn() override;
    void ShowClub();
    void ShowSlots();
    Task<> DisplayHeroDetails(std::string heroId);
    Task<> AcquireSlots();

    // heroes_list_tutorial.cpp
    // The row's spot becomes the tile of the first hero that matches, or else the first tile.
    void PointAtHero(const Guide& guide, const std::function<bool(const metagame::IItem&)>& matches, GuideRow row);
    Spot CampaignTabButton() const;

    ItemBoxViewController& box_;
    GemsOffer& gemsOffer_;
};

}  // namespace ui
