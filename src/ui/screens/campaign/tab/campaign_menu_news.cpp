/*
 * Runs the queue of what a returning player gets to see on the campaign tab: level-ups, hero
 * intros, offers, the rating question and event popups. ProcessPresentationStack is the spine and
 * awaits these in a fixed order, so that no two popups compete. The celebration of a won stage is
 * started from it but runs alongside, under a lock of its own. The waits are tied to the dismissal
 * of the screen. Whether something is shown depends on flags in the player cache, in this run and
 * in local storage.
 */
#include "foundation/storage/local_persistence_device.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/storage/player_run.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "ui/framework/flows/reward_flow.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/campaign_roles.h"
#include "ui/screens/campaign/tab/campaign_menu_view_controller.h"
#include "ui/screens/campaign/tab/campaign_team_view.h"
#include "ui/screens/campaign/tab/strip/campaign_menu_scroll_view.h"
#include "ui/screens/events/screens.h"
#include "ui/screens/gear/screens.h"
#include "ui/screens/settings/rating/rating_due.h"
#include "ui/screens/settings/screens.h"
#include "ui/screens/store/contextual/contextual_offers_flow.h"

// What waits for a player who comes back to the campaign tab, shown one thing after the other.

namespace ui {

using foundation::LocalPersistenceDevice;

Task<> CampaignMenuViewController::ProcessPresentationStack() {
    constexpr std::int32_t FirstStageWithEvents = 5;
    // Checked before the first wait, so a call that comes too early has no effect.
    if (!IsFullyPresented()) co_return;
    const Locker::Unlocker presenting = presentingNews_.LockIfAvailable();
    const CancellationToken dismissed = DismissCancellationToken();
    const metagame::MetagamePlayerCache& player = Provider().PlayerCache();

    // The hub may only be passing through on its way to another tab.
    co_await NextFrame(dismissed);
    if (!IsFocused()) co_return;
    const auto areLevelsSeen = [&player] { return !player.HasUnseenLevelUp(); };
    const Task<> levelsSeen = Until(areLevelsSeen, dismissed);
    co_await levelsSeen;
    // In turn with the rewards, whose popups would cover an intro.
    const Task<> introduced = Flow().Reward().TryShowNewHeroesIntro();
    // Waits for the intro through a condition, which ties the wait to the dismissal token; the
    // intro task itself was started without one.
    const Task<> introsOver = Until([introduced] { return introduced.IsDone(); }, dismissed);
    co_await introsOver;
    // Not awaited: offers and popups below don't wait for the strip to finish moving.
    AnimateScroller().Forget();
    if (Provider().ThisRun().GotoNextMatch) {
        // Cleared before the button is pressed, so that the request is used up and coming back to
        // the tab doesn't start another match.
        Provider().ThisRun().GotoNextMatch = false;
        BeginButtonClicked().Forget();
    }
    // The hub may be greeting with an offer of its own.
    if (const ContextualOffersFlow& flow = Flow().ContextualOffers(); flow.IsRunning()) {
        const Task<> greeted = Until([&flow] { return !flow.IsRunning(); }, dismissed);
        co_await greeted;
    }
    const Task<> rated = CheckRatingPopup();
    co_await rated;
    const Task<> offers = WithToken(ShowNewContextualOffers(Context()), dismissed);
    co_await offers;
    // Whoever has bought something may have reached another.
    const Task<> newLevelsSeen = Until(areLevelsSeen, dismissed);
    co_await newLevelsSeen;
    // Stage 4 sees no event popups, stage 5 is the first that does.
    if (player.CampaignStageId() >= FirstStageWithEvents) co_await CheckEventsPopups();
}

// Celebrates won stages until the cache holds none that is unseen or the tab loses focus. A second
// call while one runs leaves at once; the running loop reads the cache again on each turn and so
// picks up a newer win itself.
Task<> CampaignMenuViewController::AnimateScroller() {
    const Locker::Unlocker animating = animating_.LockIfAvailable();
    if (!animating) co_return;
    metagame::MetagamePlayerCache& player = Provider().PlayerCache();
    // A further stage may be won while one is celebrated.
    while (player.CompleteCampaignStageInfo().HasCompletedCampaignStage && IsFocused()) {
        // A copy, since the cache may move on during the waits below and the win has to be
        // compared afterwards.
        const metagame::PlayerCompleteCampaignStageInfo won = player.CompleteCampaignStageInfo();
        // Whoever has lost or given up the next one comes from no victory. What was given up is never reported.
        const bool isVictor = player.GetNumberOfTriesPerMatchType(battle::MatchType::Campaign) == 0 &&
                              !Provider().MatchClient().IsUnreported(battle::MatchType::Campaign);
        // A pending chapter skips the animation too, but the strip is still set up and the win is
        // still marked as seen.
        if (isVictor && !player.PendingChapter()) {
            view_->team->PlayTeamCelebrateAnim();
            co_await view_->scrollView->PlayNextStageAnim(player.CampaignStageId());
        }
        SetupScrollView();
        co_await ShowIncreaseTimerRewards(won.CampaignStageId);
        // Marks only the win that was shown. If stage 8 is won while 7 is being celebrated, the
        // two differ, nothing is marked, and the loop goes round again for 8.
        if (player.CompleteCampaignStageInfo() == won) player.MarkSeenCompleteCampaignStage();
        DrawProgress();
    }
    // Also covers the usual visit without a win, where the loop never ran. If the loop stopped for
    // lack of focus with a win still unseen, the strip is left as it is, for the next call to
    // celebrate.
    if (!player.CompleteCampaignStageInfo().HasCompletedCampaignStage) SetupScrollView();
}

// Returns the view's task without awaiting anything itself. The rates go from those of the
// completed stage to those of the player's present stage, while the cooldowns are those of the
// present stage alone.
Task<> CampaignMenuViewController::ShowIncreaseTimerRewards(std::int32_t completedStageId) {
    const metagame::MetagameFeatureFlagCache& flags = Provider().FeatureFlagCache();
    // A pile that has just appeared has nothing to compare with.
    if (!flags.IsTimerRewardsUnlocked() || flags.IsTimerRewardsUnlockedByOnStage()) return DoneTask();
    const metagame::MetagameStagesConfig& stages = Provider().ConfigCache().StagesConfig();
    const std::int32_t stageId = Provider().PlayerCache().CampaignStageId();
    return view_->PlayTimerRewardIncrease(stages.GetRewardRates(completedStageId, Provider()),
                                          stages.GetRewardRates(stageId, Provider()),
                                          stages.GetRewardCooldowns(stageId));
}

Task<> CampaignMenuViewController::CheckRatingPopup() {
    if (!IsRatingDue(Provider())) co_return;
    // Saved before the popup is created, so it counts as shown even if the player leaves while it
    // loads.
    LocalPersistenceDevice::SetHasShownRatingPopup(true);
    const ScreenPtr<> question = co_await CreateRatingPopupViewController(Factory(), DismissCancellationToken());
    const Task<> answered = ShowUntilDismissed(question);
    co_await answered;
}

// The popups themselves note that they have been seen.
Task<> CampaignMenuViewController::CheckEventsPopups() {
    namespace Kind = metagame::PlayerEvents::Kind;
    constexpr std::int32_t MostTrialHeroShowings = 3;
    const CancellationToken dismissed = DismissCancellationToken();
    // The list is held by value, so it stays the same for the loop while popups are open and the
    // cache may change.
    const std::vector<metagame::PlayerEvent> events =
        Provider().PlayerEventsCache().GetAvailableEvents(Provider().SafeClock().Now(), false);
    for (const metagame::PlayerEvent& event : events) {
        // A trial hero needs this run's flag, uncollected rewards and fewer than three showings:
        // after two it is still shown, after three no more. Showings are counted by Key, whereas
        // the other popup goes by Id and appears only while no time of seeing it is stored.
        if (event.Kind() == Kind::TrialHero && Provider().ThisRun().ShowTrialHero && !event.CollectedRewards &&
            Provider().LocalPersistence().GetShowEventCount(event.Key) < MostTrialHeroShowings) {
            const ScreenPtr<> screen = co_await CreateTrialHeroPopupViewController(Factory(), dismissed);
            // The popup gets its event before it is presented.
            screen.As<ITrialHeroPopup>()->Setup(event.Id);
            co_await ShowUntilDismissed(screen);
        } else if (event.Kind() == Kind::MysticStar && Provider().LocalPersistence().GetEventSeen(event.Id).IsZero()) {
            const ScreenPtr<> screen = co_await CreateEventMysticStarViewController(Factory(), dismissed);
            screen.As<IMysticStarPopup>()->Setup(event);
            co_await ShowUntilDismissed(screen);
        }
    }
}

// Takes the popup by value, so that the coroutine holds its own pointer across both waits.
// Presenting and dismissing are awaited separately: without the second wait the next item would
// open while this popup is still up.
Task<> CampaignMenuViewController::ShowUntilDismissed(ScreenPtr<> popup) {
    const CancellationToken dismissed = DismissCancellationToken();
    co_await PresentStackPopup(popup);
    co_await popup->WaitDismiss(dismissed);
}

}  // namespace ui
