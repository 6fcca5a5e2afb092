/*
 * Runs the stargazing tab, where the player picks a wished hero, looks up the odds and summons one
 * or ten times. The stored wish and the summon configuration are combined into a prize list, which
 * feeds the hero, the showcase and the odds popup. A summon checks currency and hero slots, plays
 * the crystal scene until the player taps, sends the request and then shows heroes and rewards.
 * Caches observed in the constructor call UpdateView, so neither summoning nor saving a wish
 * redraws the tab itself.
 */
#include "ui/screens/summon/stargazing/stargazing_view_controller.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/device/guid.h"
#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "foundation/localization/game_localization_extensions.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "metagame/heroes/summon/metagame_player_summon_cache.h"
#include "metagame/heroes/summon/metagame_player_summon_client.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/components/input/disposable_action.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/popups/info_popup.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/gear/screens.h"
#include "ui/screens/gear/select_hero/select_hero_popup_view_controller.h"
#include "ui/screens/onboarding/onboarding_view.h"
#include "ui/screens/popups/items/changed_item_popup_view_controller.h"
#include "ui/screens/popups/screens.h"
#include "ui/screens/summon/screens.h"
#include "ui/screens/summon/stargazing/stargazing_odds_popup_view_controller.h"
#include "ui/screens/summon/summon_helper.h"

namespace ui {

using analytics::AnalyticsWrapper;
using foundation::Localize;

namespace {

// One key for the summon's configuration, its cost, the stored wish and the seen mark; they must
// agree.
const std::string Stargazing = "stargazing";

}  // namespace

ELEMENT(StargazingView, CanvasView, infoButton, changeHeroButton, probabilityButton, crystalButton, summonButtonLeft,
        summonButtonRight, darkOverlay, crystalLight, starParticles, heroFigure, heroItemView, heroNameText, itemViews)
SCREEN(StargazingViewController, "StargazingView")

StargazingViewController::StargazingViewController(StargazingView& view, UIContext& context)
    : TabViewController(view, context), helper_(AddComponent<SummonHelper>()) {
    OnClick(view.infoButton, &StargazingViewController::OnInfoButtonClicked);
    OnClick(view.changeHeroButton, &StargazingViewController::OnChangeHeroButtonClicked);
    OnClick(view.probabilityButton, &StargazingViewController::OnProbabilityButtonClicked);
    OnClick(view.summonButtonLeft, [this] { return SummonNHeroes(1); });
    OnClick(view.summonButtonRight, [this] { return SummonNHeroes(10); });
    view.summonButtonRight->SetNotificationBadgeType(metagame::BadgeType::ItemAccumulatedButton,
                                                     "currency_scroll_stargazing");
    AddCacheObserverCallback(Provider().CurrenciesCache(), &StargazingViewController::UpdateView);
    // SaveWish relies on this observer to bring the new hero onto the screen.
    AddCacheObserverCallback(Provider().PlayerSummonCache(), &StargazingViewController::UpdateView);
}

std::string StargazingViewController::Name() const {
    return Localize("stargazing_room");
}

void StargazingViewController::PresentImplementation() {
    AnalyticsWrapper::OpenView("StargazingView");
    Provider().LocalPersistence().SetViewSeen(Stargazing, true);
    Provider().NotificationBadgeCache().Custom().MarkViewSummonStargazingOnSession();
    UpdateView();
}

void StargazingViewController::DismissImplementation() {
    AnalyticsWrapper::CloseView("StargazingView");
}

std::string StargazingViewController::WishedHero() const {
    return Provider().PlayerSummonCache().GetSelectedHeroType(Stargazing);
}

int StargazingViewController::HeroAfter() const {
    const auto* summon = helper_.FindSummon(Stargazing);
    // Zero when the summon isn't configured.
    return summon ? summon->EliteAfter : 0;
}

std::vector<StargazingPrize> StargazingViewController::Prizes() const {
    const auto* summon = helper_.FindSummon(Stargazing);
    return summon ? GetStargazingPrizes(Provider(), *summon, WishedHero()) : std::vector<StargazingPrize>();
}

void StargazingViewController::UpdateView() {
    const std::vector<StargazingPrize> prizes = Prizes();
    const auto wish = std::ranges::find_if(prizes, &StargazingPrize::IsWish);
    // IsWish marks the hero prize even when no wish is stored; the hero is then the one from the
    // configuration. It is null if there is no such prize, or if its item is missing or no hero.
    const auto hero = wish == prizes.end() ? nullptr : std::dynamic_pointer_cast<metagame::Hero>(wish->Item);
    view_->heroItemView->Show(hero, Tips());
    // Without a hero, the figure and the name keep what they showed before.
    if (hero) {
        view_->heroFigure->Set3dAsset(ToHeroUIAssetName(*hero));
        view_->heroNameText->SetText(foundation::ToLocalizedHeroName(hero->HeroKey()));
    }
    const metagame::ListedItems showcase = GetShowcase(prizes);
    // The view has a fixed set of places. With 7 places and 5 items, the last two are hidden.
    for (std::size_t i = 0; i < view_->itemViews.size(); ++i) {
        view_->itemViews[i]->SetVisible(i < showcase.size());
        if (i < showcase.size()) view_->itemViews[i]->Show(showcase[i], Tips());
    }
    helper_.ShowOffer(*view_->summonButtonLeft, 1, Stargazing);
    helper_.ShowOffer(*view_->summonButtonRight, 10, Stargazing);
}

Task<> StargazingViewController::SummonNHeroes(int summonAmount) {
    // Held to the end of the coroutine, so a second tap during the summon gets nothing and
    // returns.
    const auto busy = BeBusy();
    if (!busy) co_return;
    const CancellationToken token = DismissCancellationToken();
    const metagame::Currency cost = helper_.GetSummonCost(summonAmount, Stargazing);
    if (!helper_.HasEnoughCurrencyToSummon(cost)) {
        const Task<> told = helper_.ShowEnoughCurrency(cost);
        co_await told;
        co_return;
    }
    const bool hasRoom = co_await helper_.CheckHasEnoughHeroSlots();
    if (!hasRoom) co_return;
    // Comes before the request, so no summon is made until the player has tapped the crystal.
    co_await PlayCrystalAnimation(token);

    const auto answer = helper_.Summon(Stargazing, summonAmount);
    const std::optional<metagame::SummonResult> result = co_await answer;
    if (!result) co_return;
    const metagame::HeroList heroes = result->GetReceivedHeroes();
    metagame::ListedItems items = metagame::RewardEnricher(Provider()).ToItems(result->TavernTokenRewards);
    // Puts the heroes ahead of the token rewards in the popup.
    items.insert(items.begin(), heroes.begin(), heroes.end());
    // New heroes are introduced first; the popup then lists everything, and waiting for it keeps
    // the reward effects from starting underneath.
    co_await Flow().Reward().TryShowNewHeroesIntro(token);
    const Task<> seen = Rewards().ShowPopup(items, {}, token);
    co_await seen;
    // The popup has been shown just above, so a second one is turned off.
    Rewards().Play(items, /*showPopup=*/false);
}

Task<> StargazingViewController::PlayCrystalAnimation(CancellationToken token) {
    const Ref<OnboardingView> overlay = &OnboardingView::Load(Context().ViewLoader());
    // Undoes the scene when the coroutine ends, also if the token cuts the wait short. Both
    // references are tested because the overlay or the view may be gone by then, and view is
    // captured on its own so that the controller isn't needed.
    const DisposableAction lightsOn({}, [overlay, view = view_] {
        if (overlay) {
            overlay->HideAll();
            overlay->Owner().Destroy();
        }
        if (!view) return;
        view->darkOverlay->SetVisible(false);
        view->crystalLight->SetActive(false);
    });
    view_->darkOverlay->SetVisible(true);
    // The start values are set first, since the tweens run from the current ones: alpha from 0 to
    // 0.7 in 0.35 seconds, scale from 0 to 1 in 0.8. They start together, so the wait takes 0.8
    // seconds.
    view_->darkOverlay->SetAlpha(0);
    view_->crystalLight->SetActive(true);
    view_->crystalLight->SetScale({0, 0, 1});
    view_->starParticles->Play();
    const Task<> darkened = Sequence(*view_)
                                .Append(FadeTo(*view_->darkOverlay, 0.7f, 0.35f))
                                .Join(ScaleTo(*view_->crystalLight, 1, 0.8f).Ease(Ease::OutCubic))
                                .Wait(token);
    co_await darkened;
    // A popup may come meanwhile, and lie below the hand.
    overlay->ShowClickAnim([this] { return Wireframe().IsTopMostVC(*this) ? Spot(view_->crystalButton) : Spot(); });
    co_await view_->crystalButton->WaitClick(token);
    view_->starParticles->Play();
}

Task<> StargazingViewController::OnInfoButtonClicked() {
    const auto popup = co_await CreateInfoPopupViewController(Factory());
    popup->AddTabInfo("stargazing", Localize("stargazing_info_1") + "\n\n" +
                                        Localize("stargazing_info_2", HeroAfter()) + "\n\n" +
                                        Localize("stargazing_info_3"));
    co_await PresentStackPopup(popup);
}

Task<> StargazingViewController::OnProbabilityButtonClicked() {
    const auto popup = co_await CreateStargazingOddsPopupViewController(Factory(), DismissCancellationToken());
    popup->Setup(Prizes(), HeroAfter());
    co_await PresentStackPopup(popup);
}

// Makes a hero that the player needn't own, at level 1 and tier E, under a random id. Enriching
// comes last because it works from the fields set before.
metagame::HeroPtr StargazingViewController::MakeHeroToShow(const std::string& heroKey) const {
    const auto hero = std::make_shared<metagame::Hero>();
    hero->SetId(engine::RandomGuid());
    hero->SetItemInfoId(heroKey);
    hero->SetBaseLevel(1);
    hero->SetTier(metagame::TierType::E);
    metagame::PlayerHeroEnricher(Provider()).Enrich(*hero);
    return hero;
}

Task<> StargazingViewController::OnChangeHeroButtonClicked() {
    const auto popup = co_await CreateSelectHeroPopupViewController(Factory(), DismissCancellationToken());
    metagame::HeroList heroes;
    std::size_t wished = 0;
    for (const auto& info : Provider().PlayerSummonCache().StargazingOrderedHeroItemConfigs()) {
        // The size before the push is the index this hero will get. Without a match it stays 0,
        // the first hero.
        if (info->Id == WishedHero()) wished = heroes.size();
        heroes.push_back(MakeHeroToShow(info->Id));
    }
    popup->Setup(heroes, wished,
                 Guard([this, choice = &*popup](metagame::HeroPtr hero) { return SaveWish(hero, choice); }));
    co_await PresentStackPopup(popup);
}

Task<> StargazingViewController::SaveWish(metagame::HeroPtr hero, ViewController* choice) {
    // choice is a plain pointer used after a wait, and the popup could be dismissed in the
    // meantime.
    const Hold choiceStays = choice->KeepAlive();
    // Read before saving, since afterwards WishedHero gives the new choice, and the last popup
    // shows both.
    const std::string before = WishedHero();
    // No selection or the same hero again: the popup closes with a tip and no request is sent.
    if (!hero || hero->HeroKey() == before) {
        choice->Close();
        Tips().ShowAlertMessageTip("no_changes_made_save_not_required");
        co_return;
    }
    const Task<> saved = choice->CallOrClose(
        Provider().PlayerSummonClient().SetPlayerSummonSelectedHeroType(Stargazing, hero->HeroKey()),
        "error_generic_desc");
    co_await saved;
    choice->Close();
    const auto popup = co_await CreateChangedItemPopupViewController(Factory(), DismissCancellationToken());
    popup->Setup("stargazer_hero_selected", MakeHeroToShow(before), hero);
    co_await PresentStackPopup(popup);
}

}  // namespace ui
