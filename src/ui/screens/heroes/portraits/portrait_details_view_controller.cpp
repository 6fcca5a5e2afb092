/*
 * Shows one hero of the collection in a details view whose gear tab, reset button and info button
 * are switched off. Setup stores the hero, and HeroUpdated draws the whole screen from it; changes
 * in the hero and portrait caches lead to the same redraw. The arrows ask findNeighbour_ for
 * another hero and go through Setup again. The story opens as a popup of its own, and collecting a
 * prize ends with stars on the progression view.
 */
#include "ui/screens/heroes/portraits/portrait_details_view_controller.h"

#include "engine/core/frame_loop.h"
#include "foundation/localization/game_localization_extensions.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/heroes/hero/factions.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_client.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/screen.h"
#include "ui/screens/heroes/screens.h"
#include "ui/screens/heroes/story/hero_story_view_controller.h"

namespace ui {

SCREEN(PortraitDetailsViewController, "HeroDetailsView")

PortraitDetailsViewController::PortraitDetailsViewController(HeroDetailsView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    view.ownedContainer->SetActive(false);
    view.resetButton->SetVisible(false);
    view.infoButton->SetVisible(false);
    view.tabBarView->GetButton(HeroDetailsView::GearTab).SetVisible(false);
    view.ShowTab(HeroDetailsView::SkillsTab);

    Listen(view.tabBarView->TabSelected, &PortraitDetailsViewController::OnTabSelected);
    // Setup dereferences its hero at once, so findNeighbour_ has to be set and has to return a
    // hero for the step asked of it: -1 here, 1 for the next button.
    OnClick(view.previousButton, [this] { Setup(findNeighbour_(*hero_, -1)); });
    OnClick(view.nextButton, [this] { Setup(findNeighbour_(*hero_, 1)); });
    OnClick(view.progressionContainer->collectButton, &PortraitDetailsViewController::Collect);
    AddComponent<InfoButtonVcComponent>(
        *view.progressionContainer->infoButton, "hero_collection",
        InfoButtonVcComponent::Keys{"hero_collection_info_1", "hero_collection_info_2", "hero_collection_info_3",
                                    "hero_collection_info_4"});
    // HeroUpdated dereferences hero_, so Setup has to run before the first change in either cache
    // arrives.
    AddCacheObserverCallback(Provider().HeroCache(), &PortraitDetailsViewController::HeroUpdated);
    AddCacheObserverCallback(Provider().PortraitCache(), &PortraitDetailsViewController::HeroUpdated);
}

void PortraitDetailsViewController::Setup(metagame::HeroPtr hero) {
    hero_ = std::move(hero);
    // A hero without a portrait is shown as well, but there is nothing to mark as seen for it.
    if (Provider().PortraitCache().HasHeroPortrait(hero_->HeroKey())) Provider().PortraitClient().MarkHeroSeen(*hero_);
    HeroUpdated();
}

void PortraitDetailsViewController::SetupPagination(FindNeighbour findNeighbour) {
    // Kept here as well as passed on: the arrows call it, and HeroUpdated hands it to the view
    // again for each hero.
    findNeighbour_ = std::move(findNeighbour);
    view_->SetupPagination(findNeighbour_);
}

void PortraitDetailsViewController::HeroUpdated() {
    const auto& config = Provider().ConfigCache().PortraitConfig();
    const std::string& key = hero_->HeroKey();
    view_->SetupHero(hero_, {}, TipRegister(), Provider().LocalPersistence());
    view_->SetupPagination(findNeighbour_);
    ITabBarButtonView& storyTab = view_->tabBarView->GetButton(HeroDetailsView::StoryTab);
    storyTab.SetBadgeType(metagame::BadgeType::HasStoryNotSeen, key);
    storyTab.SetVisible(config.HeroHasStory(key));

    // Exactly one of the prizes and the description is visible. With the flag on but no steps for
    // the hero's rarity, for example, the description stays.
    const bool progresses = Provider().FeatureFlagCache().IsPortraitUnionsEnabled() &&
                            !config.GetProgressionConfigs(hero_->Rarity()).empty();
    view_->progressionContainer->SetVisible(progresses);
    view_->descriptionLabel->SetText(foundation::ToLocalizedHeroDesc(key));
    view_->descriptionLabel->SetVisible(!progresses);
    if (!progresses) return;
    const metagame::Portrait* portrait = Provider().PortraitCache().FindPortrait(key);
    // A hero without a portrait gets a default one, so that its prizes can still be seen. Show
    // keeps no reference to it, which is why a temporary will do.
    view_->progressionContainer->Show(portrait ? *portrait : metagame::Portrait(), hero_->Rarity(), config);
    TipRegister().AddMessageTip("bonus_barrier_hp_from_collection", *view_->figures->defImage, TipPosition::Top, 20);
}

Task<> PortraitDetailsViewController::OnTabSelected() {
    // The other tabs need nothing from here; just the story lies outside this view.
    if (view_->tabBarView->SelectedTabIndex() != HeroDetailsView::StoryTab) co_return;
    const auto story = co_await CreateHeroStoryViewController(Factory(), DismissCancellationToken());
    // Has to come before the popup is presented, since turning its card reads the hero.
    story->SetupHero(hero_);
    co_await PresentStackPopup(story);
}

Task<> PortraitDetailsViewController::Collect() {
    const std::string key = hero_->HeroKey();
    // A press with nothing to collect ends here, before the client is called.
    if (!Provider().PortraitCache().HasPortraitProgressionPrizeToCollect(key)) co_return;
    const metagame::RewardsOutput rewards = Provider().PortraitClient().CollectProgression(key);
    // Without items or mailed rewards there is no window to show, and the stars follow directly.
    if (!ToItems(Provider(), rewards, true).empty() || !rewards.Mailed.empty()) {
        const Task<> shown = Flow().Reward().ShowRewards(rewards);
        co_await shown;
        co_await Delay(0.3, DismissCancellationToken());
    }
    // The stars go to the prize that the last Show found in force, so they reach a newly collected
    // tier only if HeroUpdated has run since the tier changed.
    view_->progressionContainer->PlayStars();
}

}  // namespace ui
