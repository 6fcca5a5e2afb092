/*
 * Plays forest stages from the map, one after another for as long as the player asks for a next
 * one or a retry. StartMatch loops over PlayStage, which notes the progress, runs the match
 * through PlayMatch, and compares afterwards to decide what to animate. PlayMatch announces the
 * match to the server before the battle starts and waits for its end. A failure on the way is
 * thrown as a cancellation, which leaves the whole loop.
 */
#include "analytics/catalogue/analytics_wrapper.h"
#include "battle/simulation/match/match.h"
#include "battle/stages/shooter_factory.h"
#include "engine/core/log.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/shooter/metagame_shooter_cache.h"
#include "metagame/progression/shooter/metagame_shooter_client.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/battle/results/next_stage.h"
#include "ui/screens/battle/screen/start_battle.h"
#include "ui/screens/competition/forest/forest_run_view_controller.h"

namespace ui {

Task<> ForestRunViewController::StartMatch(ForestStage stage) {
    // Held for the whole loop, so that cache changes from a match don't redraw the map ahead of
    // its animations; PlayStage updates the view itself at the right moments.
    const auto quiet = DisableCacheObserverForThisMethod();
    // A loop and not a call from within PlayStage, so a long run of stages doesn't pile up
    // coroutines.
    for (std::optional<ForestStage> next = stage; next;) {
        const Task<std::optional<ForestStage>> playing = PlayStage(*next);
        next = co_await playing;
    }
}

Task<std::optional<ForestStage>> ForestRunViewController::PlayStage(ForestStage stage) {
    const CancellationToken dismissed = DismissCancellationToken();
    const auto& shooter = Provider().ShooterCache();
    // Noted before the match, because the caches hold the new values afterwards. With 10 stars
    // before and 12 after, two are animated.
    const std::int32_t reachedId = Provider().PlayerCache().ForestRunStageId(), totalStars = shooter.TotalStars();
    const bool hadStarReward = shooter.HasStarRewardToCollect();
    // Past the last stage, that one counts.
    std::int32_t lastPossibleStageNumber = 0;
    // The last match in the list wins, which relies on the stages being in order of id. With ids
    // 11, 12 and 13 numbered 1 to 3, 12 reached gives 2 and 14 reached gives 3.
    for (const auto* forest : GetForestRunStages(Provider().ConfigCache().StagesConfig())) {
        if (forest->Id <= reachedId) lastPossibleStageNumber = forest->Stage;
    }

    const MatchEnd end = co_await PlayMatch(stage);

    const std::int32_t stars = shooter.GetShooterStage(stage.StageId).Stars,
                       deltaStars = shooter.TotalStars() - totalStars;
    const bool hasAdvanced = Provider().PlayerCache().ForestRunStageId() > reachedId;
    const auto& scores = end.MatchResult.AllMatchesScores;
    // Sends the stars from before the match, as the stage was passed in, next to those after it.
    // Without a first score the number of heroes is 0.
    analytics::AnalyticsWrapper::ShooterStageMatchEnd(
        "ForestRun", end.MatchResult.Won, stage.StageNumber,
        !scores.empty() && scores.front() ? scores.front()->HeroesCount : 0, lastPossibleStageNumber, stage.Stars,
        stars);

    if (hasAdvanced) {
        // Scrolls only if the next stage is on the map but out of view; after the last stage there
        // is none to show.
        if (view_->HasStage(stage.StageNumber + 1) && !view_->IsStageButtonVisible(stage.StageNumber + 1))
            view_->ResetScrollPosition();
        co_await NextFrame(dismissed);
        const Task<> introduced = Flow().Reward().TryShowNewHeroesIntro();
        // The intro call takes no token, so the wait for it is a polled condition that does.
        const Task<> introsOver = Until([introduced] { return introduced.IsDone(); }, dismissed);
        co_await introsOver;
    }
    // Going straight on to another match skips the star and badge animations below; the map is
    // still brought up to date behind it.
    if (std::optional<ForestStage> next = GetChosenStage(stage, end)) {
        UpdateView(false);
        co_return next;
    }
    if (deltaStars > 0) {
        co_await Delay(0.5, dismissed);
        co_await WithToken(view_->PlayStarRewardAnimation(stage.StageNumber, stars, deltaStars), dismissed);
        UpdateRewardButton();
        // Only when this match made the reward available, not when one was already waiting.
        if (!hadStarReward && shooter.HasStarRewardToCollect()) {
            view_->rewardButton->PlayFullChestAnimation();
            co_await Delay(2, dismissed);
            view_->rewardButton->PlayFullChestAnimation();
        }
    }
    // Comes after the stars, so the map doesn't show the result before it is animated, and before
    // the badge, which is pinned on the updated map.
    UpdateView(false);
    if (hasAdvanced) {
        const InputBlock block;
        co_await view_->PlayBadgePinAnimation(stage.StageNumber, dismissed);
    }
    co_return std::nullopt;
}

std::optional<ForestStage> ForestRunViewController::GetChosenStage(const ForestStage& played,
                                                                   const MatchEnd& end) const {
    constexpr auto Forest = battle::MatchType::Shooter;
    const auto* config = Provider().ConfigCache().StagesConfig().GetStageConfig(Forest, played.StageId);
    // If both choices are set, the next stage goes before the retry. After the last stage there is
    // no next config, and the player stays on the map.
    if (config && end.ChoseNextStage) config = FindNextStage(Provider(), Forest, *config);
    if (!config || !(end.ChoseNextStage || end.ChoseTryAgain)) return std::nullopt;
    ForestStage stage = played;
    stage.StageId = config->Id;
    stage.StageNumber = config->Stage;
    // Read again from the cache, since on a retry the match just played may have raised them;
    // PlayStage reports them as the stars before the match.
    stage.Stars = Provider().ShooterCache().GetShooterStage(config->Id).Stars;
    return stage;
}

Task<MatchEnd> ForestRunViewController::PlayMatch(ForestStage stage) {
    const auto built = battle::ShooterFactory::GetForestRunMatch(Provider(), stage.StageNumber);
    const auto* config =
        Provider().ConfigCache().StagesConfig().GetStageConfig(battle::MatchType::Shooter, stage.StageId);
    // AbandonMatch always throws, so both pointers can be used below without another check.
    if (!built || !config) co_await AbandonMatch();

    GameplaySetup setup;
    setup.Match = built->Match;
    // Starts from the configured stage, then takes the waves, props, spawns and dynamic enemies
    // from the built match, with wave level and tier set to 1.
    setup.StageConfig = *config;
    setup.StageConfig.WaveLevel = setup.StageConfig.WaveTier = 1;
    setup.StageConfig.Waves = built->StageConfig.Waves;
    setup.StageConfig.Props = built->StageConfig.Props;
    setup.StageConfig.HeroTargetSpawns = built->StageConfig.HeroTargetSpawns;
    setup.StageConfig.DynamicEnemies = built->StageConfig.DynamicEnemies;
    analytics::AnalyticsWrapper::MatchEntering(
        "Shooter", setup.Match->MatchId.value_or(""), 0, metagame::HeroList(), config->StageCode(),
        Provider().PlayerCache().GetNumberOfTriesPerMatchType(battle::MatchType::Shooter),
        Provider().LocalPersistence().StartGauntletCounter(), nullptr, nullptr);
    // Doesn't return if the server refuses, so no battle starts that wasn't announced.
    co_await AnnounceMatch(stage.StageId);

    // Completed by the callback with the result of the match. It is in place before the battle
    // starts, so that even an early end reaches the wait below.
    const CompletionSource<MatchEnd> ended;
    battleEnd_ = ended;
    setup.OnMatchEnded = [ended](MatchEnd end) { ended.SetValue(std::move(end)); };
    if (auto* audio = foundation::AudioManager::Instance()) audio->StopCurrentMusic();
    const Task<bool> starting = StartBattle(*this, std::move(setup));
    const bool started = co_await starting;
    // A battle that didn't start would never call back, so waiting for its end would go on until
    // the map is dismissed.
    if (!started) throw TaskCancelled();
    const auto waiting = WithToken(ended.Task(), DismissCancellationToken());
    MatchEnd end = co_await waiting;
    // Takes away the screens above the map, so that PlayStage animates on a visible one.
    Wireframe().Presenter().BackUntil(*this);
    if (auto* audio = foundation::AudioManager::Instance()) audio->PlayStadiumMusic();
    co_return end;
}

// The curtain waits for the answers: behind it nobody could be told that the server gives none.
Task<> ForestRunViewController::AnnounceMatch(std::int32_t stageId) {
    Provider().QuestCache().QuestTracker().StartTrack("match");
    metagame::Result<> marked, announced;
    {
        // The inner block ends the loading feedback before the checks below, which may show an
        // error popup.
        const FeedbackScope waiting(FeedbackDelayMilliseconds, true, LoadingFeedback(Popups()));
        // Both requests are started before the first is awaited, so they run side by side.
        const auto marking = Provider().ShooterClient().SetPlayingShooterStage(stageId);
        const auto announcing = Provider().MatchClient().StartMatch(battle::MatchType::Shooter, 0);
        marked = co_await marking;
        announced = co_await announcing;
    }
    if (!announced) LogError("StartMatch error: {}", announced.Error.Code);
    // Also gives up if the map was left during the wait, even when the server accepted both
    // requests.
    if (!marked || !announced || !IsPresented()) co_await AbandonMatch();
}

// Always ends cancelled.
Task<> ForestRunViewController::AbandonMatch() {
    // The throw comes last, after the popup, and unwinds PlayMatch, PlayStage and StartMatch, so
    // none of them goes on with a match that never began.
    ReturnToMenus(Context());
    co_await Popups().ShowErrorPopup("error_generic_desc", DismissCancellationToken());
    throw TaskCancelled();
}

}  // namespace ui
