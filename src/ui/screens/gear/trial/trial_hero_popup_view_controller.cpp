/*
 * Shows the hero that an event offers for a limited time and lets the player collect it. Setup
 * keeps the event's id, and UpdateView, which runs again when the events cache changes, reloads
 * the event, builds a hero from its first reward and draws it, or closes when the offer is gone.
 * Presenting the popup records that the event was shown. Collect checks for room and for time left
 * before it asks for the rewards.
 */
#include "ui/screens/gear/trial/trial_hero_popup_view_controller.h"

#include <algorithm>

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/core/log.h"
#include "foundation/localization/game_localization_extensions.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/storage/player_run.h"
#include "foundation/time/date_time.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/resonation/metagame_resonation_cache.h"
#include "metagame/progression/events/metagame_player_event_client.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(TrialHeroPopupView, CanvasView, endsIn, infoButton, collectButton, hero3d, background, classImage, role1Image,
        factionImage, roleText, heroNameText, itemView, collectButtonGlow)
SCREEN(TrialHeroPopupViewController, "TrialHeroPopupView")

TrialHeroPopupViewController::TrialHeroPopupViewController(TrialHeroPopupView& view, UIContext& context)
    : ViewControllerOf(view, context), notices_(AddComponent<HeroNotices>()) {
    OnClick(view.infoButton, [this] { return notices_.ShowTrialHeroInfo(); });
    OnClick(view.collectButton, &TrialHeroPopupViewController::Collect);
    AddCacheObserverCallback(Provider().PlayerEventsCache(), &TrialHeroPopupViewController::UpdateView);
}

void TrialHeroPopupViewController::Setup(const std::string& eventId) {
    // Only the id is set here; UpdateView fills in the rest of event_ from the cache.
    event_.Id = eventId;
    if (!Provider().PlayerEventsCache().TryGetPlayerEventById(eventId))
        LogError("Player event with id {} not found", eventId);
    // For an event that isn't in the cache, this closes the popup right after the error is logged.
    UpdateView();
}

void TrialHeroPopupViewController::PresentImplementation() {
    analytics::AnalyticsWrapper::OpenView("TrialHeroPopupView");
    Provider().ThisRun().ShowTrialHero = false;
    Provider().LocalPersistence().IncrementShowEventCount(event_.Key);
    Provider().NotificationBadgeCache().Custom().MarkOpenedEventView(event_.Key);
}

void TrialHeroPopupViewController::DismissImplementation() {
    analytics::AnalyticsWrapper::CloseView("TrialHeroPopupView");
}

void TrialHeroPopupViewController::UpdateView() {
    using foundation::Localize;
    const metagame::PlayerEvent* event = Provider().PlayerEventsCache().TryGetPlayerEventById(event_.Id);
    // The moment of EventEnd already counts as over. The check for empty rewards must stay ahead
    // of the call to front() below.
    if (!event || event->Rewards.empty() || event->EventEnd <= Provider().SafeClock().Now()) return Close();
    // A copy, so no pointer into the cache is kept after this call.
    event_ = *event;
    const metagame::Reward& reward = event_.Rewards.front();
    const metagame::HeroPtr hero = MakeHero(reward);
    // MakeHero gives null when the first reward isn't a hero, and then there is nothing to show.
    if (!hero) return Close();

    view_->heroNameText->SetText(foundation::ToLocalizedHeroName(hero->HeroKey()));
    view_->roleText->SetText(Localize(GetClassLocalizationKey(*hero)) + " & " + Localize(GetRole1AssetKey(*hero)));
    view_->background->SetSprite(GetFactionBackgroundKey(*hero));
    view_->classImage->SetSprite(GetClassAssetKey(*hero));
    view_->role1Image->SetSprite(GetRole1AssetKey(*hero));
    view_->factionImage->SetSprite(GetFactionAssetKey(*hero));
    TipRegister().AddMessageTip(GetFactionLocalizationKey(*hero), *view_->factionImage, TipPosition::Top, 20);
    view_->itemView->Show(hero, Tips(),
                          ItemViewConfig::ShowLevel | ItemViewConfig::UseResonatedLevel | ItemViewConfig::HideNewIcon);
    view_->hero3d->Set3dAsset(ToHeroUIAssetName(*hero));

    const bool isCollected = event_.CollectedRewards;
    // The label counts the days of the loan, not those left to collect it: 259200 seconds read as
    // 3 days.
    view_->collectButton->SetText(
        isCollected ? Localize("collected_label")
                    : Localize("free_for_n_days", reward.DurationSeconds / foundation::SecondsPerDay));
    view_->collectButton->SetType(isCollected ? ButtonType::Disabled : ButtonType::Primary);
    view_->collectButtonGlow->SetActive(!isCollected);
    // The countdown closes the popup at the event's end even if the cache doesn't change.
    view_->endsIn->Run(Provider().SafeClock(), event_.EventEnd, Guard([this] { Close(); }));
}

metagame::HeroPtr TrialHeroPopupViewController::MakeHero(const metagame::Reward& reward) const {
    auto hero = std::dynamic_pointer_cast<metagame::Hero>(metagame::RewardEnricher(Provider()).ToItem(reward));
    if (!hero) return nullptr;
    const auto usualTier =
        static_cast<metagame::TierType>(GetAverageTier(Provider().HeroCache().GetTop5NonTrialHeroesByBaseLevel()));
    // The highest of three tiers wins: the reward's own, the initial one for the hero's rarity,
    // and the average of the player's five best heroes that aren't on trial. So a strong player
    // isn't shown a hero far below the rest.
    hero->SetTier(std::max(
        {reward.Tier, Provider().ConfigCache().HeroConfig().GetInitialTierByRarity(hero->Rarity()), usualTier}));
    // The hero stands at the resonation level, but never below 1: a level of 0 gives 1.
    hero->SetBaseLevel(std::max(1, Provider().ResonationCache().Level()));
    hero->SetUnixExpiresAt(reward.UnixExpiresAt);
    // Enriching comes last, so it sees the final tier, level and expiry.
    metagame::PlayerHeroEnricher(Provider()).Enrich(*hero);
    return hero;
}

Task<> TrialHeroPopupViewController::Collect() {
    // event_ is as fresh as the last UpdateView, so a collection that the cache has reported is
    // caught here.
    if (event_.CollectedRewards) co_return Tips().ShowAlertMessageTip("prize_already_collected");
    const auto busy = BeBusy();
    const bool hasRoom = co_await notices_.CheckHasHeroSlots(Provider().FeatureFlagCache().IsGymEnabled());
    if (!hasRoom) co_return;
    // Checked after the wait for hero slots, because the event can end while that check is
    // running.
    if (event_.EventEnd <= Provider().SafeClock().Now()) co_return Tips().ShowAlertMessageTip("expired_label");

    // A copy, because UpdateView overwrites event_ when the events cache changes.
    const metagame::PlayerEvent event = event_;
    const auto rewards = Provider().PlayerEventClient().CollectPlayerEventRewards(event, {}, {});
    // Without rewards the popup stays open, and the player can try again.
    if (!rewards) co_return;
    // The intro for new heroes is awaited first, then the reward popup, and only then does this
    // one close.
    co_await Flow().Reward().TryShowNewHeroesIntro(DismissCancellationToken());
    const Task<> seen = Rewards().ShowPopup(*rewards);
    co_await seen;
    Close();
}

}  // namespace ui
