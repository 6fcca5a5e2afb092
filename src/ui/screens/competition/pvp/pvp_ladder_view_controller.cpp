/*
 * Runs the home screen of one PvP mode: fetches the season's ladder, draws it, shows rewards and
 * opens the screens around it. Refresh holds refreshing_ while it fetches, and Ladder() is null
 * for that time, which makes taps and cache callbacks give way. Draw then starts the countdown,
 * whose end leads back to RefreshTimer or Refresh. After battles or a confirmed formation the
 * ladder is fetched again.
 */
#include "ui/screens/competition/pvp/pvp_ladder_view_controller.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/localization/culture.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/constants/dates.h"
#include "metagame/framework/player/metagame_player_client.h"
#include "metagame/social/leaderboard/leaderboards.h"
#include "ui/framework/flows/reward_flow.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/screens.h"
#include "ui/screens/campaign/setup/deck_formation_view_controller.h"
#include "ui/screens/competition/pvp/pvp_challenge.h"
#include "ui/screens/competition/pvp/pvp_rewards_popup.h"
#include "ui/screens/competition/screens.h"

namespace ui {

ELEMENT(PvPLadderView, CanvasView, ladderIdText, seasonTimer, infoButton, beginButton, formationButton, recordButton,
        rewardsButton, podium, leaderboardPartialView)
SCREEN_AS(CreatePvPArenaViewController, PvPArenaViewController, "PvPArenaView", std::cref(ArenaMode))
SCREEN_AS(CreatePvPLegendsViewController, PvPLegendsViewController, "PvPLegendsView", std::cref(LegendsMode))

namespace {

// A ladder is called after its first day, "2023-11-13".
std::string GetLadderName(const std::string& id) {
    // "2023-11-13" is parsed as "2023-11-13T00:00:00Z" and shown as month and day in the game's
    // culture. An id that is no date is shown unchanged.
    const auto start = metagame::ParseIso8601(id + "T00:00:00Z");
    if (!start) return id;
    return foundation::Culture::OfGame().ToText(foundation::SafeClock::GetDateTime(*start),
                                                foundation::DateStyle::MonthDay);
}

}  // namespace

PvPLadderViewController::PvPLadderViewController(PvPLadderView& view, UIContext& context, const PvPMode& mode)
    : ViewControllerOf(view, context),
      mode_(mode),
      list_(AddComponent<LeaderboardPartialViewController>(
          *view.leaderboardPartialView, *view.podium,
          LeaderboardPartialViewController::Options{std::string(metagame::Leaderboards::PvPArena), mode.Key,
                                                    mode.PointsIcon})) {
    InfoButtonVcComponent::Keys guide;
    // With three explanations the keys end in "_explanation_1" to "_explanation_3"; with none the
    // guide stays empty.
    for (int i = 1; i <= mode.Explanations; ++i) guide.push_back(mode.Key + ("_explanation_" + std::to_string(i)));
    AddComponent<InfoButtonVcComponent>(*view.infoButton, metagame::Leaderboards::GetTitleLocalizationKey(mode.Key),
                                        guide);
    OnClick(view.beginButton, &PvPLadderViewController::OnBeginClicked);
    OnClick(view.formationButton, &PvPLadderViewController::OnFormationClicked);
    OnClick(view.recordButton, &PvPLadderViewController::OnRecordClicked);
    OnClick(view.rewardsButton, &PvPLadderViewController::OnRewardsClicked);
    AddCacheObserverCallback(mode.Cache(Provider()), &PvPLadderViewController::FollowAttacks, ObserverType::Focus);
    // A screen in the background needs no call, as FocusIn runs the same check when the player
    // comes back to it.
    Listen(Provider().NewDay, [this] {
        if (IsFocused()) FocusIn();
    });
}

void PvPLadderViewController::PresentImplementation() {
    using Step = metagame::Onboarding::Step;
    Refresh().Forget();
    if (mode_.IsArena())
        analytics::AnalyticsWrapper::OpenPvPArenaView();
    else
        analytics::AnalyticsWrapper::OpenView("PvPLegendsView");
    // Reported on each presentation, without asking whether the step was completed before.
    Provider().PlayerClient().CompleteOnboardingStep(mode_.IsArena() ? Step::PvPArenaUnlocked
                                                                     : Step::PvPLegendsUnlocked);
}

// A new day has paid, perhaps while another screen was on top.
void PvPLadderViewController::FocusIn() {
    const metagame::PvPArenaLeaderboard* ladder = Ladder();
    // With a reward due at 1000, focus at 999 changes nothing and focus at 1000 fetches. During a
    // fetch the ladder is null, so no second one is asked for.
    if (ladder && Provider().SafeClock().Now() >= ladder->UnixDailyRewardAt) Refresh().Forget();
}

void PvPLadderViewController::DismissImplementation() {
    // The countdown's callbacks use this controller, so it must not run on after the dismissal.
    view_->seasonTimer->Stop();
    if (!mode_.IsArena()) analytics::AnalyticsWrapper::CloseView("PvPLegendsView");
}

const metagame::PvPArenaLeaderboard* PvPLadderViewController::Ladder() const {
    // The cache may still hold the former ladder during a fetch; null keeps the handlers from
    // acting on it.
    return refreshing_.IsLocked() ? nullptr : mode_.Cache(Provider()).Leaderboard();
}

Task<> PvPLadderViewController::Refresh() {
    // A call that comes during a fetch is dropped, not queued.
    auto alone = refreshing_.LockIfAvailable();
    if (!alone) co_return;
    list_.HideLeaderboard();
    EnableButtons(false);
    const auto fetching =
        FetchOrClose(*this, list_.State(), mode_.Client(Provider()).RefreshLeaderboard(), mode_.LoadError);
    const metagame::RewardsOutput rewards = co_await fetching;
    Draw();
    // The next day or season may begin while the player looks at the rewards. Its own are shown after these.
    alone.Dispose();
    // Waits for the screen to arrive only when there is something to show on it.
    if (rewards.HasAny()) co_await Flow().Reward().WaitForArrival(*this);
    const Task<> shown = Rewards().ShowPopup(rewards, {}, true, DismissCancellationToken());
    co_await shown;
}

// Others move the player, too. Whoever reads the ladder goes on reading until the new one is there.
Task<> PvPLadderViewController::FollowAttacks() {
    // Leaves the work to Refresh if that is fetching, and ignores cache changes that haven't made
    // the place old.
    if (!Ladder() || !mode_.Cache(Provider()).IsPlaceOld()) co_return;
    // Takes no lock, so the buttons stay usable and the old ladder readable meanwhile.
    const auto fetching = WithToken(mode_.Client(Provider()).RefreshLeaderboard(), DismissCancellationToken());
    const metagame::Result<metagame::RewardsOutput> rewards = co_await fetching;
    // A failure is passed over quietly, and the ladder already drawn stays.
    if (!rewards) co_return;
    // Refresh may have begun during the wait; it will then draw the ladder itself. The rewards
    // below came with this answer, so they are shown in either case.
    if (Ladder()) Draw();
    const Task<> shown = Rewards().ShowPopup(rewards.Data, {}, true, DismissCancellationToken());
    co_await shown;
}

void PvPLadderViewController::Draw() {
    // Read from the cache and not through Ladder(), because Refresh still holds the lock when it
    // calls Draw, and null would close the screen.
    const metagame::PvPArenaLeaderboard* ladder = mode_.Cache(Provider()).Leaderboard();
    if (!ladder) return Close();
    view_->ladderIdText->SetKey("pvp_ladder_n", GetLadderName(ladder->Id));
    list_.SetLeaderboard(*ladder);
    EnableButtons(true);
    RefreshTimer();
}

// All of them need the season.
void PvPLadderViewController::EnableButtons(bool enabled) {
    // The info button is left out: its texts come from the mode alone, so it works during a fetch
    // too.
    for (const auto& button : {view_->beginButton, view_->formationButton, view_->recordButton, view_->rewardsButton})
        button->SetInteractable(enabled);
}

// The arena counts to the freeze, and from there to the next season; the legends count straight to the end.
void PvPLadderViewController::RefreshTimer() {
    const metagame::PvPArenaLeaderboard* ladder = mode_.Cache(Provider()).Leaderboard();
    if (!ladder) return;
    const foundation::SafeClock& clock = Provider().SafeClock();
    // Only the arena freezes; in the legends this is always false.
    const bool isFrozen = mode_.IsArena() && clock.Now() >= ladder->UnixFreezeAt;
    Countdown& timer = *view_->seasonTimer;
    timer.SetVisible(true);
    timer.SetKey(isFrozen ? "season_starts_in" : "pvp_season_ends_in");
    // With a freeze at 1000 and a finish at 1600, the arena at 900 counts down 100. The callback
    // then comes back here, finds the freeze and counts the 600 to the finish.
    if (mode_.IsArena() && !isFrozen) return timer.Run(clock, ladder->UnixFreezeAt, [this] { RefreshTimer(); });
    // The end is copied, since a later fetch may replace the ladder it was read from. Reaching it
    // fetches the next season.
    timer.RunAndRefresh(
        clock, [end = ladder->UnixFinishAt] { return end; }, [this] { return Refresh(); });
}

Task<> PvPLadderViewController::OnBeginClicked() {
    if (!Ladder() || RefuseFrozenSeason(*this, mode_)) co_return;
    const CancellationToken dismissed = DismissCancellationToken();
    // The two factories return different screen types; ScreenTask<> brings them to a common one,
    // so that the steps below serve both modes.
    const ScreenTask<> making = mode_.IsArena()
                                    ? ScreenTask<>(CreatePvPArenaChallengePopupViewController(Factory(), dismissed))
                                    : ScreenTask<>(CreatePvPLegendsChallengePopupViewController(Factory(), dismissed));
    const ScreenPtr<> popup = co_await making;
    co_await PresentStackFullScreen(popup);
    co_await RefreshAfter(popup);
}

Task<> PvPLadderViewController::OnFormationClicked() {
    if (!Ladder()) co_return;
    const auto formation = co_await CreateDeckFormationViewController(Factory(), DismissCancellationToken());
    formation->Setup(mode_.MatchType);
    co_await PresentStackFullScreen(formation);
    co_await formation->WaitDismiss(DismissCancellationToken());
    // Without a confirmation the ladder stays as drawn.
    if (formation->HasConfirmed()) Refresh().Forget();
}

Task<> PvPLadderViewController::OnRecordClicked() {
    if (!Ladder()) co_return;
    const CancellationToken dismissed = DismissCancellationToken();
    const ScreenTask<> making = mode_.IsArena()
                                    ? ScreenTask<>(CreatePvPArenaRecordPopupViewController(Factory(), dismissed))
                                    : ScreenTask<>(CreatePvPLegendsRecordPopupViewController(Factory(), dismissed));
    const ScreenPtr<> popup = co_await making;
    co_await PresentStackPopup(popup);
    co_await RefreshAfter(popup);
}

// Battles have moved the player on the ladder.
Task<> PvPLadderViewController::RefreshAfter(ScreenPtr<> battles) {
    co_await battles->WaitDismiss(DismissCancellationToken());
    // The screen passed in has to implement IPvPBattles. A visit to the match setup is enough for
    // a refresh, even if no battle was fought.
    if (battles.As<IPvPBattles>()->HasPlayedMatch()) Refresh().Forget();
}

Task<> PvPLadderViewController::OnRewardsClicked() {
    const auto popup = co_await CreatePvPArenaRewardsPopupViewController(Factory(), DismissCancellationToken());
    // Checked after the popup is made, because a refresh may have begun during that wait. Nothing
    // is awaited before the next line, so the ladder is still there for Setup.
    if (!Ladder()) co_return;
    popup->Setup(*Ladder());
    // The season's end waits until the player has read them.
    view_->seasonTimer->Stop();
    co_await PresentStackPopup(popup);
    co_await popup->WaitDismiss(DismissCancellationToken());
    // Reads the clock anew, so a freeze that came while the popup was open is taken into account.
    RefreshTimer();
}

}  // namespace ui
