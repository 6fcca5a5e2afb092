#include <algorithm>

#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/tabs/tab_bar_view.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/gear/enhance/gear_enhancement_view_controller.h"
#include "ui/screens/heroes/list/heroes_list_view_controller.h"
#include "ui/screens/hub/main_hub_view_controller.h"

namespace ui {

void HeroesListViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    const auto named = [](std::string_view key) {
        return [key](const metagame::IItem& hero) { return hero.Type() == key; };
    };
    if (step == OnboardingStep::ThirdMatch) {
        guide.Run({{.At = CampaignTabButton(), .Hand = Hand::Tap, .Report = "BackButton"}});
    } else if (step == OnboardingStep::FourthMatch) {
        guide.Run({{.At = CampaignTabButton(),
                    .Dark = Dark::Block,
                    .Hand = Hand::Tap,
                    .Say = "onboarding_fourth_match_campaign_back",
                    .Speaker = 1,
                    .Report = "BackButton"}});
    } else if (step == OnboardingStep::FirstLevelUp) {
        PointAtHero(guide, named("hero_ice_frostnova"),
                    {.Dark = Dark::Block, .Say = "onboarding_first_level_up_hero_info"});
    } else if (step == OnboardingStep::MatchDefeatLevelUp) {
        // Only those who fight win the next battle by it.
        metagame::HeroList team = Provider().DeckCache().GetDeckHeroes(battle::MatchType::Campaign, 0);
        std::erase(team, nullptr);
        const auto usual =
            std::ranges::find(team, "hero_fir_flamesphere", [](const auto& hero) { return hero->Type(); });
        const std::string id = team.empty() ? "" : usual == team.end() ? team.front()->Id() : (*usual)->Id();
        PointAtHero(guide, [&](const metagame::IItem& hero) { return hero.Id() == id; }, {});
    } else if (IsGearEnhanceStep(step)) {
        const metagame::GearList& gears = Provider().GearCache().GetGears();
        const auto found = std::ranges::find_if(gears, [this](const metagame::GearPtr& gear) {
            return !gear->IsTrial() && gear->IsEquipped() && !gear->IsMaxLevel() &&
                   Provider().NotificationBadgeCache().GetBadgeStatusBinary(metagame::BadgeType::CanEnhanceGearOnSlot,
                                                                            gear->Id());
        });
        if (found == gears.end()) return;
        PointAtHero(guide, [&](const metagame::IItem& hero) { return hero.Id() == (*found)->HeroId(); },
                    {.Dark = Dark::Block});
    } else if (step == OnboardingStep::HeroSlotPurchase) {
        guide.Run({{.Lock = 0.35f,
                    .At = view_->purchaseSlotsButton,
                    .Dark = Dark::Block,
                    .Hand = Hand::TapFlipped,
                    .Say = "onboarding_hero_slot_purchase_1",
                    .Until = view_->purchaseSlotsButton},
                   {.Complete = true, .Report = "Touch"}});
    }
}

void HeroesListViewController::PointAtHero(const Guide& guide,
                                           const std::function<bool(const metagame::IItem&)>& matches, GuideRow row) {
    const metagame::ListedItems& heroes = box_.Items();
    if (heroes.empty()) return;
    const auto found = std::ranges::find_if(heroes, [&](const auto& hero) { return matches(*hero); });
    const metagame::IItem& hero = found == heroes.end() ? *heroes.front() : **found;
    box_.JumpScrollToItem(hero);
    view_->itemBoxView->scrollerGrid->EnableScrolling(false);

    row.Lock = 0.35f;
    row.At = [this, id = hero.Id()] { return box_.GetItemByID(id); };
    row.Hand = Hand::Tap;
    row.Report = "HeroInfo";
    row.Until = box_.ItemPressed;
    guide.Run({row}, Guard([this] { view_->itemBoxView->scrollerGrid->EnableScrolling(true); }));
}

Spot HeroesListViewController::CampaignTabButton() const {
    ITabBarButtonView* button =
        Wireframe().MainHubVc()->GetView().tabBarView->GetButtonByName(foundation::Localize("tab_campaign"));
    return Spot(button ? &button->LayoutRect() : nullptr);
}

}  // namespace ui
