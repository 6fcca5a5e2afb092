/*
 * Shows the state of the gauntlet cache on the board and leads on to the match setup, the store
 * and the offers. Setup is the full pass: it refreshes the run when needed, draws it, shows the
 * rewards that are due and reports the visit. UpdateView is the drawing alone, which the cache
 * observer also calls. The countdown it starts can call Setup again when the run needs a refresh,
 * and that draws the board and starts the countdown anew.
 */
#include "ui/screens/competition/gauntlet/gauntlet_view_controller.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/framework/player/metagame_player_client.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_client.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/root/result_resolving.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/screens.h"
#include "ui/screens/campaign/setup/match_setup_view_controller.h"
#include "ui/screens/competition/screens.h"
#include "ui/screens/store/currency/store_view_controller.h"
#include "ui/screens/store/offers/offers_view_controller.h"
#include "ui/screens/store/screens.h"

namespace ui {

SCREEN(GauntletViewController, "GauntletView")

GauntletViewController::GauntletViewController(GauntletView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    AddComponent<InfoButtonVcComponent>(
        *view.infoButton, "gauntlet",
        InfoButtonVcComponent::Keys{"gauntlet_explanation_1", "gauntlet_explanation_2", "gauntlet_explanation_3"});
    OnClick(view.playButton, &GauntletViewController::GoToMatchSetupView);
    OnClick(view.prizeButton, &GauntletViewController::OnPrizeClicked);
    OnClick(view.storeButton, &GauntletViewController::OnStoreClicked);
    OnClick(view.proceedButton, &GauntletViewController::OnProceedClicked);
    AddCacheObserverCallback(Provider().GauntletCache(), &GauntletViewController::UpdateView, ObserverType::Focus);
}

Task<> GauntletViewController::Setup() {
    // The countdown can call Setup while an earlier call still waits for a refresh or a reward
    // popup; the later one leaves at once.
    const auto alone = settingUp_.LockIfAvailable();
    if (!alone) co_return;
    // The steps below can change the cache that is drawn, so the observer rests and UpdateView is
    // called by hand.
    const auto quiet = DisableCacheObserverForThisMethod();
    // Also a run that begins before the player's eyes is no news any more.
    Provider().LocalPersistence().SetUnixSeen("GauntletView", Provider().SafeClock().Now());
    auto& run = Provider().GauntletCache();
    if (run.ShouldRefresh()) {
        // The old run goes out of sight while the new one is fetched; UpdateView fades the board
        // in again.
        view_->HideGauntlet();
        const auto refreshed = CallOrClose(Provider().GauntletClient().RefreshGauntlet(), "error_generic_desc");
        co_await refreshed;
    }
    // Drawn before the rewards, so that the board is up to date behind their popups, which come
    // one after the other.
    UpdateView();
    const Task<> lostStage = ShowRewards(run.ConsumeLostStageRewards(), {});
    co_await lostStage;
    const Task<> completedPhase = ShowRewards(run.ConsumeCompletePhaseRewards(), "gauntlet_completed");
    co_await completedPhase;
    Provider().PlayerClient().CompleteOnboardingStep(metagame::Onboarding::Step::GauntletUnlocked);
    if (run.HasGauntlet()) ReportVisit();
}

Task<> GauntletViewController::ShowRewards(std::vector<metagame::Reward> rewards, std::string message) {
    return Rewards().ShowPopup(metagame::RewardEnricher(Provider()).ToItems(rewards), std::move(message),
                               DismissCancellationToken());
}

void GauntletViewController::UpdateView() {
    const auto& run = Provider().GauntletCache();
    const auto& flags = Provider().FeatureFlagCache();
    view_->storeButton->SetVisible(flags.IsStoreEnabled());
    view_->proceedButton->SetVisible(flags.IsStoreSectionGauntletPassEnabled() &&
                                     Provider().StoreCache().HasAnyProductOnSectionId("gauntlet_pass"));
    view_->playButton->SetVisible(!run.HasFinished());
    // The buttons above are set with or without a run; everything below needs one.
    if (!run.HasGauntlet()) return view_->HideGauntlet();

    const bool isWon = run.HasFinished();
    const int current = run.CurrentStage();
    const int panels = static_cast<int>(view_->gauntletStages.size());
    for (int stage = 1; stage <= panels; ++stage) {
        const auto index = static_cast<std::size_t>(stage - 1);
        DrawStage(*view_->gauntletStages[index], stage);
        UIGauntletStageNumber& mark = *view_->gauntletStageNumber.at(index);
        mark.Setup(stage, stage <= current);
        if (stage == current) view_->clubPanel->SetAnchoredPosition(mark.Box().AnchoredPosition());
    }
    view_->clubPanel->Owner().SetActive(!isWon);
    view_->clubBadge->Setup(Provider().PlayerCache().ClubBadgeMask());
    // Counts the stages already completed: at stage 3 with 5 panels it is Fill(2, 5), after a win
    // Fill(5, 5).
    view_->progressBarView->Fill(isWon ? panels : current - 1, panels);
    view_->phaseText->SetKey("gauntlet_phase_n", run.CurrentPhase());
    view_->prizeImage->SetSpriteKey(isWon ? "roadChest3Open" : "roadChest3");
    // Names the first wave of the current stage, not the wave reached, with five waves to a stage:
    // stage 1 gives 1, stage 2 gives 6, stage 3 gives 11.
    view_->playButton->SetText(foundation::Localize("wave_n", current * 5 - 4));
    view_->timerTextTop->SetKey(isWon ? "next_gauntlet_in" : "ends_in");
    // The end is copied now, so the countdown keeps to the run it was drawn for. Its second
    // callback does nothing while the screen is out of focus or the run needs no refresh.
    view_->timerTextTop->RunAndRefresh(
        Provider().SafeClock(), [end = run.UnixFinishAt()] { return end; },
        [this] { return IsFocused() && Provider().GauntletCache().ShouldRefresh() ? Setup() : Task<>(); });
    // Comes last, so that the board fades in with its contents filled.
    view_->ShowGauntlet();
}

void GauntletViewController::DrawStage(UIGauntletStage& panel, int stage) const {
    using Stage = UIGauntletStage::State;
    using Wave = UIGauntletWave::State;
    const auto& run = Provider().GauntletCache();
    const bool isWon = run.HasFinished(), isLost = run.CurrentState() == metagame::Gauntlet::State::LostStage;
    // Once the run has finished, its current stage no longer counts as current and falls through
    // to Previous.
    panel.Setup(stage < run.CalculateNumberOfStages() ? foundation::Localize("stage_n", stage)
                                                      : foundation::Localize("final_stage"),
                stage == run.CurrentStage() && !isWon ? Stage::Current
                : stage > run.CurrentStage()          ? Stage::Upcoming
                                                      : Stage::Previous);
    // Waves are numbered on through the stages. With 5 per stage, stage 3 starts from 10, and the
    // first increment makes it 11.
    int wave = (stage - 1) * Provider().ConfigCache().GauntletConfig().WavesPerStage;
    for (const auto& mark : panel.waves) {
        ++wave;
        // With a MaxWave of 12 in an unfinished run, wave 11 is won, 12 is lost or still open
        // depending on the state, and 13 is open.
        mark->Setup(wave, isWon || wave < run.MaxWave()     ? Wave::Win
                          : isLost && wave == run.MaxWave() ? Wave::Lose
                                                            : Wave::None);
    }
}

void GauntletViewController::ReportVisit() const {
    const auto& run = Provider().GauntletCache();
    foundation::LocalPersistencePlayer& remembered = Provider().LocalPersistence();
    const std::int64_t now = Provider().SafeClock().Now();
    // Sent before the counters below move, so the visit that starts a run carries the count from
    // before it.
    analytics::AnalyticsWrapper::OpenGauntletView(remembered.StartGauntletCounter(), run.CurrentPhase(),
                                                  run.CurrentStage(), run.CurrentWave(),
                                                  std::string(metagame::Gauntlet::GetStateName(run.CurrentState())),
                                                  run.UnixFinishAt(), now, remembered.GauntletRetryCounter());

    // A run is counted once, at its first wave.
    if (run.CurrentPhase() != 1 || run.CurrentWave() != 1 ||
        remembered.LastGauntletUnixFinishAt() >= run.UnixFinishAt())
        return;
    // The finish time stands for the run: a stored 2000 against a run ending at 2000 means it has
    // been counted, against 3000 that it is new. Storing it keeps the next visit from counting the
    // run again.
    remembered.SetStartGauntletCounter(remembered.StartGauntletCounter() + 1);
    remembered.SetLastGauntletUnixFinishAt(run.UnixFinishAt());
    remembered.SetGauntletFirstLostShowed(false);
    remembered.SetGauntletRetryCounter(0);
    // Reads the counter after its increase, so the start carries the new number.
    analytics::AnalyticsWrapper::GauntletStart(remembered.StartGauntletCounter(), run.CampaignStageId(),
                                               run.UnixFinishAt(), now);
}

void GauntletViewController::OnPrizeClicked() {
    const auto& run = Provider().GauntletCache();
    // Without a run there is no phase to take rewards from, and the click does nothing.
    if (!run.HasGauntlet()) return;
    Tips().ShowItemIconsTip(metagame::RewardEnricher(Provider()).ToItems(run.GetCurrentPhaseRewards()),
                            run.HasFinished(), TipPosition::Top, &view_->prizeButton->Box(), 20);
    analytics::AnalyticsWrapper::GauntletPrizeClicked(
        Provider().LocalPersistence().StartGauntletCounter(), run.CurrentPhase(), run.CurrentStage(), run.CurrentWave(),
        std::string(metagame::Gauntlet::GetStateName(run.CurrentState())));
}

Task<> GauntletViewController::GoToMatchSetupView() {
    const auto busy = BeBusy();
    if (!busy) co_return;
    const auto setup = co_await CreateMatchSetupViewController(Factory(), DismissCancellationToken());
    // Checked after the screen has been created, since the run can change during that wait, and
    // before GenerateStageConfig, which builds on the run.
    const Task<> checked = ResolveWithBackToMainMenuOnError(Provider().GauntletCache().ValidateHasGauntlet(),
                                                            Wireframe(), MainHubTab::None, DismissCancellationToken());
    co_await checked;
    setup->Setup(battle::MatchType::Gauntlet, Provider().GauntletCache().GenerateStageConfig());
    co_await PresentStackFullScreen(setup);
}

Task<> GauntletViewController::OnStoreClicked() {
    const auto store = co_await CreateStoreViewController(Factory(), DismissCancellationToken());
    co_await PresentStackFullScreen(store);
    store->ShowTab(StoreViewController::Tab::Gauntlet);
}

Task<> GauntletViewController::OnProceedClicked() {
    const auto offers = co_await CreateOffersViewController(Factory(), DismissCancellationToken());
    co_await PresentStackFullScreen(offers);
    // As with the store, the tab is chosen after the screen has been presented. The button leading
    // here is shown when the gauntlet_pass section is enabled and has a product.
    offers->ShowTab(OffersViewController::Tab::NobleSociety);
}

}  // namespace ui
