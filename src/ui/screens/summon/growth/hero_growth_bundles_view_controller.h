/*
 * Declares the growth event tab, its view and the cell of its list. The widget members are listed
 * by name in the ELEMENT lines of the source file, so a member and its entry there must be changed
 * together. The controller keeps the event for its whole life and derives the hero, the season
 * kind and the rows from it.
 */
#pragma once

#include <string>
#include <vector>

#include "metagame/heroes/hero/hero.h"
#include "metagame/progression/events/player_event.h"
#include "ui/components/buttons/price_button.h"
#include "ui/components/items/item_list.h"
#include "ui/components/lists/list_row.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/tab_view_controller.h"
#include "ui/screens/summon/growth/growth_rows.h"

namespace ui {

class AssetHeroDetailsUIHandler;
class StoreViewControllerHelper;

class HeroGrowthBundlesCell final : public Widget, public ListRow {
public:
    Ref<ItemView> requiredHeroItem, freeLaneItem;
    Ref<Node> separatorTop, separatorFillTop, separatorBottom, separatorFillBottom;
    Ref<Node> freeLane, freeClaimed, premiumLane, premiumClaimed;
    Ref<SmartButton> freeLaneCollectButton;
    Ref<PriceButton> premiumLaneCollectButton;
    Ref<ItemList> premiumLaneItemList;
    Ref<foundation::SmartText> limitText;
};

class HeroGrowthBundlesView final : public CanvasView {
public:
    Ref<AssetHeroDetailsUIHandler> hero3d;
    Ref<foundation::SmartText> heroNameText;
    Ref<Button> infoButton, viewButton;
    Ref<Countdown> endTimer;
    Ref<ScrollerGrid> scroller;
};

// An event about one hero: each tier that it reaches opens a free reward and a bundle for sale.
class HeroGrowthBundlesViewController final : public TabViewController<HeroGrowthBundlesView> {
public:
    HeroGrowthBundlesViewController(HeroGrowthBundlesView& view, UIContext& context, metagame::PlayerEvent playerEvent);

    std::string Name() const override;
    std::string Icon() const override;

private:
    void PresentImplementation() override;
    void DismissImplementation() override;
    // The season belonging to the event is found by this name: an event key "spring" gives
    // "spring_tier".
    std::string SeasonKind() const { return playerEvent_.Key + "_tier"; }
    metagame::HeroPtr MakeHero(metagame::TierType tier) const;
    Task<> UpdateView(bool resetScroll);
    Task<bool> WaitForSeasons();
    void FillCell(HeroGrowthBundlesCell& cell, int index);

    bool CheckCanCollect(const GrowthRow& row);
    void OnFreeLaneCollectClicked(const GrowthRow& row);
    // By value, unlike the free lane's handler, because the coroutine goes on after its caller has
    // returned.
    Task<> OnPremiumLaneCollectClicked(GrowthRow row);
    Task<> OnInfoButtonClicked();
    Task<> OnViewButtonClicked();

    metagame::PlayerEvent playerEvent_;
    StoreViewControllerHelper& storeHelper_;
    metagame::HeroPtr hero_;  // null for an event without one
    // Rebuilt as a whole by UpdateView; the scroller's cell indices point into it, so the two must
    // be set up together.
    std::vector<GrowthRow> rows_;
};

}  // namespace ui
