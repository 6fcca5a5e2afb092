/*
 * Keeps the screen in step with one hero of the player. Setup, paging, regained focus and changes
 * in the hero or gear cache all lead to HeroUpdated, which fetches the hero afresh by id and hands
 * it to the view, or closes the screen when the hero is gone or its trial is over. Level-ups that
 * the client holds back are sent before the screen turns to another hero or loses focus.
 */
#include "ui/screens/heroes/details/hero_details_view_controller.h"

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_client.h"
#include "ui/framework/screen.h"
#include "ui/screens/facilities/medical_center/reset_popup_view_controller.h"
#include "ui/screens/facilities/screens.h"
#include "ui/screens/heroes/common/hero_notices.h"
#include "ui/screens/heroes/screens.h"
#include "ui/screens/heroes/stats/hero_stats_popup_view_controller.h"

namespace ui {

SCREEN(HeroDetailsViewController, "HeroDetailsView")

HeroDetailsViewController::HeroDetailsViewController(HeroDetailsView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    using Self = HeroDetailsViewController;
    OnClick(view.levelUpButton, &Self::OnLevelUpButton);
    Listen(view.levelUpButton->OnHold(), &Self::OnLevelUpHold);
    OnClick(view.equipGearButton, &Self::EquipAllGears);
    OnClick(view.removeGearButton, &Self::RemoveAllGears);
    // Each handler keeps its own copy of the slot name, as it runs long after this loop.
    for (const auto& entry : view.gearButtons)
        OnClick(entry.second, [this, slot = entry.first] { return OnGearClicked(slot); });
    OnClick(view.resetButton, &Self::ShowResetPopup);
    OnClick(view.infoButton, &Self::ShowStats);
    // The capture is evaluated once, here, so the clicks share a single notices component.
    OnClick(view.trialInfoButton, [notices = &AddComponent<HeroNotices>()] { return notices->ShowTrialHeroInfo(); });
    OnClick(view.previousButton, [this] { TurnPage(-1); });
    OnClick(view.nextButton, [this] { TurnPage(1); });

    view.tabBarView->GetButton(HeroDetailsView::StoryTab).SetVisible(false);
    // The selected index is cast straight to Tab, so the bar's buttons must stand in the order of
    // that enum: 0 gear, 1 skills, 2 story.
    Listen(view.tabBarView->TabSelected,
           [this] { view_->ShowTab(static_cast<HeroDetailsView::Tab>(view_->tabBarView->SelectedTabIndex())); });

    AddCacheObserverCallback(Provider().HeroCache(), &Self::HeroUpdated);
    AddCacheObserverCallback(Provider().GearCache(), &Self::HeroUpdated);
    // A change of currencies affects just the level button here, so the rest isn't rebuilt.
    AddCacheObserverCallback(Provider().CurrenciesCache(), &Self::UpdateLevelButton);
}

void HeroDetailsViewController::Setup(metagame::HeroPtr hero) {
    if (!hero) return Close();
    hero_ = hero;
    if (hero->IsTrial() && hero->IsNew())
        Provider().HeroCache().MarkAsSeen(*hero);
    else if (Provider().PortraitCache().HasHeroPortrait(hero->HeroKey()))
        Provider().PortraitClient().MarkHeroSeen(*hero);
    HeroUpdated();
}

// May be called before or after Setup: without a hero the function is only stored, and Setup draws
// the arrows later.
void HeroDetailsViewController::SetupPagination(FindNeighbour findNeighbour) {
    findNeighbour_ = std::move(findNeighbour);
    if (hero_) HeroUpdated();
}

void HeroDetailsViewController::FocusOut(bool /*willDismiss*/) {
    // The hold is cancelled first, then the level-ups gathered so far are sent.
    hold_.Cancel();
    Provider().HeroClient().ForceRequestLevelUpIfNeeded();
    view_->CleanupFeedbacks();
}

void HeroDetailsViewController::HeroUpdated() {
    if (!hero_) return Close();
    // The stored hero may be an older snapshot, so only its id is used for the lookup. It stays in
    // place until a newer one is found, because the branch below still asks it whether it was on
    // trial.
    const metagame::HeroPtr hero = Provider().HeroCache().GetHero(hero_->Id());
    if (!hero) {
        // A screen above that has used the hero up, as the gym does, is left to finish.
        if (IsCovered() && !hero_->IsTrial()) return;
        return Close();
    }
    hero_ = hero;

    view_->SetupHero(hero, Provider().GearCache().GetUnequippedGearsForHero(*hero), TipRegister(),
                     Provider().LocalPersistence());
    view_->SetupPagination(findNeighbour_);
    view_->resetButton->SetVisible(Provider().FeatureFlagCache().IsResetHeroEnabled() && hero->CanReset());
    UpdateLevelButton();

    // Paging can lead from a trial hero to an owned one, so a countdown may still be running.
    if (!hero->IsTrial()) return view_->trialCountdown->Stop();
    // The moment of expiry already counts as expired: an expiry of 1000 at time 1000 closes the
    // screen instead of starting a countdown of zero.
    if (hero->UnixExpiresAt() <= Provider().SafeClock().Now()) return Close();
    view_->trialCountdown->Run(Provider().SafeClock(), hero->UnixExpiresAt(), Guard([this] { Close(); }));
}

void HeroDetailsViewController::TurnPage(int offset) {
    // The function is called unchecked; the arrows that lead here are hidden while it is empty.
    const metagame::HeroPtr neighbour = findNeighbour_(*hero_, offset);
    if (!neighbour) return;
    // The level-ups that the client holds back belong to one hero.
    Provider().HeroClient().ForceRequestLevelUpIfNeeded();
    Setup(neighbour);
    // Raised after Setup, so whoever waits for it finds the new hero in place.
    heroChanged_.Raise();
}

Task<> HeroDetailsViewController::ShowResetPopup() {
    const auto popup = co_await CreateResetPopupViewController(Factory(), DismissCancellationToken());
    // No callback is given, as this screen redraws through its cache observers.
    popup->Setup(hero_, {});
    co_await PresentStackPopup(popup);
}

Task<> HeroDetailsViewController::ShowStats() {
    const auto popup = co_await CreateHeroStatsPopupViewController(Factory(), DismissCancellationToken());
    popup->Setup(*hero_);
    co_await PresentStackPopup(popup);
}

}  // namespace ui
