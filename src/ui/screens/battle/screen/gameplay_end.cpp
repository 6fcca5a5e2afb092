// The end of a battle: the report, then the results or the next match of a row.

#include "analytics/catalogue/analytics_wrapper.h"
#include "battle/presentation/match/match_controller.h"
#include "battle/presentation/match/time_manager.h"
#include "battle/simulation/events/match_events.h"
#include "engine/core/log.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/storage/player_run.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "metagame/progression/match/stage_match.h"
#include "metagame/social/guild/metagame_guild_bosses_config.h"
#include "services/haptics/device_haptic.h"
#include "ui/components/sound.h"
#include "ui/framework/root/result_resolving.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/battle/results/gameplay_results_view_controller.h"
#include "ui/screens/battle/screen/battle_cameras.h"
#include "ui/screens/battle/screen/gameplay_view_controller.h"
#include "ui/screens/battle/screens.h"
#include "ui/screens/guild/screens.h"

namespace ui {

using analytics::AnalyticsWrapper;
using battle::MatchType;
using battle::TimeManager;

namespace {

// A hero of a match, as reports ask for it.
struct ReportedHero {
    // Only a reference, so the match must outlive this object. SendMatchEnd uses it within one
    // call, while setup_ holds the match.
    const battle::MatchHero& hero;
    std::string HeroKey() const { return hero.HeroKey.value_or(""); }
    int Level() const { return hero.Level; }
    int TierNum() const { return hero.TierNum; }
};

// Picks the results screen by mode. A Shooter match of chapter 1 falls through to the common
// screen; the other chapters get their own.
ScreenTask<> CreateResultsScreen(ViewControllerFactory& factory, MatchType matchType, int chapter,
                                 const CancellationToken& token) {
    if (matchType == MatchType::Guild) return CreateGuildGameplayResultsViewController(factory, token);
    if (matchType == MatchType::PvpLegends) return CreatePvPLegendsGameplayResultsViewController(factory, token);
    if (matchType == MatchType::Shooter && chapter != 1)
        return CreateForestRunGameplayResultsViewController(factory, token);
    return CreateGameplayResultsViewController(factory, token);
}

}  // namespace

void GameplayViewController::OnMatchEnd(const battle::OnMatchEndEvent& end) {
    PlaySound(foundation::EVENTS::STOP_ALL_SFX);
    services::DeviceHaptic::PlayHaptic(services::HapticPattern::HeavyImpact);
    // Stops the clock before OnMatchEndAsync runs, since SendMatchEnd sends matchDuration_ as the
    // length of the battle.
    HandleStatusChanged(false);
    matchController_->ShowHowItEnded(end.HomeVictory || HasEarnedChest(end));
    view_->buffsView->Hide();
    cameras_->Moves().DoFinishAnimation();
    OnMatchEndAsync(end).Forget();
}

// The results call such a hunt a good one, although the boss stands: heroes and sounds say the same.
bool GameplayViewController::HasEarnedChest(const battle::OnMatchEndEvent& end) const {
    // Without a context there is no provider to ask for the boss's rewards, so the battle counts
    // as it was fought.
    if (!Is(MatchType::Guild) || !HasContext()) return false;
    const auto* const boss = Provider().ConfigCache().GuildBossesConfig().FindByStageId(setup_.StageConfig.Id);
    return boss && boss->GetRewardCount(end.TotalDamageOnBoss) > 0;
}

// The event is taken by value because the coroutine lives on after the callback that delivered it
// has returned.
Task<> GameplayViewController::OnMatchEndAsync(battle::OnMatchEndEvent end) {
    // Built before the first wait, since it reads the simulation and PlayNewMatch gives the
    // controller up later on.
    metagame::MatchReport report =
        metagame::MatchReport::FromBattle(*setup_.Match, matchController_->Simulation(), end);
    // Replays and battles without a context are not reported anywhere: the result is made from the
    // local report, and there is never a next match.
    if (Is(MatchType::Replay) || !HasContext()) {
        PlaySound(foundation::EVENTS::PLAY_SFX_MATCH_END);
        const metagame::MatchResult result(report.MatchType, report.MatchIndex, report.Score, {});
        co_await PresentResultsViewController(result, end);
        co_return;
    }
    if (Is(MatchType::Gauntlet)) {
        const Task<> valid =
            ResolveWithBackToMainMenuOnError(Provider().GauntletCache().ValidateHasGauntlet(), Wireframe(),
                                             MainHubTab::None, DismissCancellationToken());
        // The check of the gauntlet comes before both the analytics and the match report, so
        // neither is sent until it has passed.
        co_await valid;
    }
    SendMatchEnd(end);

    try {
        metagame::MetagameMatchClient& client = Provider().MatchClient();
        const auto reported = Call(client.ReportMatch(std::move(report), &setup_.StageConfig), client.GetRefusalText());
        const metagame::MatchResult result = co_await reported;
        PlaySound(foundation::EVENTS::PLAY_SFX_MATCH_END);
        const int next = result.GetNextMatchIndex();
        // Another match follows only if the index moves forward and stays within the stages. After
        // match 2 of five stages (0 to 4), next 3 goes on, while next 5, or 2 again, leads to the
        // results.
        const bool goesOn = next > setup_.Match->MatchIndex && std::cmp_less(next, setup_.AllStageConfigs.size());
        const Task<> shown = goesOn ? PlayNewMatch(result) : PresentResultsViewController(result, end);
        co_await shown;
    } catch (...) {
        // A finished battle has no button left that would lead out of it.
        if (!LifeToken().IsCancelled()) Close();
        throw;
    }
}

// Must run before the match is released or replaced: it reads setup_, the clock, and the click
// counters of the view as this battle left them.
void GameplayViewController::SendMatchEnd(const battle::OnMatchEndEvent& end) {
    const battle::Match& match = *setup_.Match;
    const bool won = end.HomeVictory;
    foundation::PlayerRun& run = Provider().ThisRun();
    run.WonLastMatch = won;
    run.LostLastMatch = !won;
    run.MatchDefeatCollectRewards = !won;
    run.MatchDefeatLevelUp = !won;

    std::vector<std::optional<ReportedHero>> heroes;
    std::vector<std::int64_t> damages;
    static const battle::MatchDeck NoDeck;
    for (const auto& hero : match.HomeHeroes ? *match.HomeHeroes : NoDeck) {
        // An empty slot is kept as an empty entry with 0 damage, so that heroes and damages stay
        // in step and an index still names the slot. A missing deck yields two empty lists.
        heroes.push_back(hero ? std::optional(ReportedHero{*hero}) : std::nullopt);
        damages.push_back(hero ? DamageOf(end.HomeStatistics, hero->HeroKey.value_or("")) : 0);
    }
    const std::string stageCode = setup_.StageConfig.StageCode();
    const int tries = Provider().PlayerCache().GetNumberOfTriesPerMatchType(match.MatchType);
    AnalyticsWrapper::MatchEnd(MatchTypeName(), MatchId(), stageCode, won, end.WaveIndex, end.BaseHPHome,
                               static_cast<float>(matchDuration_), view_->MatchTimer(), view_->StopFramerateMonitor(),
                               tries, end.TopMaxEnemyCount, match.HomePower, heroes, damages,
                               Remembered().StartGauntletCounter());
    if (won && match.MatchType == MatchType::Campaign && setup_.StageConfig.Id == 3)
        AnalyticsWrapper::AttributionWinMatch3();

    int cardClicks = 0;
    for (const auto& card : view_->homeHeroCards) cardClicks += card->ClickCount();
    AnalyticsWrapper::BackgroundTap(MatchTypeName(), MatchId(), stageCode, tries, cardClicks,
                                    view_->backgroundView->ClickCount(), view_->backgroundView->DragCount());
}

// Swaps the finished match for the next one on the same screen. OnMatchEndAsync has checked that
// the index lies within AllStageConfigs. Input stays blocked until the closing sequence is
// through.
Task<> GameplayViewController::PlayNewMatch(metagame::MatchResult result) {
    const CancellationToken dismissed = DismissCancellationToken();
    const InputBlock block;
    const auto busy = BeBusy();
    const int index = result.GetNextMatchIndex();
    // A copy carries over the list of stages and the OnMatchEnded callback, so the last match of
    // the row can still tell its end. setup_ itself stays as it is until Setup replaces it.
    GameplaySetup next = setup_;
    next.StageConfig = next.AllStageConfigs[static_cast<std::size_t>(index)];
    Provider().MatchClient().StartMatch(result.MatchType, index, {}, {});
    next.Match = metagame::BuildPlayerMatch(Provider(), result.MatchType, index, next.StageConfig);

    co_await RealDelay(1.2, dismissed);
    co_await view_->NextMatchSequenceIn(result.AllMatchesScores, dismissed);
    // The old match has to be gone before Setup stores a new controller. Release takes no token,
    // so a dismissal during it is caught by the check that follows.
    co_await Release();
    dismissed.ThrowIfCancelled();
    // The call is virtual: a shooter screen also ties its joystick and squad callbacks to the new
    // match here.
    const Task<> loaded = Setup(std::move(next));
    co_await loaded;
    co_await RealDelay(1, dismissed);
    StartMatch();
    co_await view_->NextMatchSequenceOut(dismissed);
}

Task<> GameplayViewController::PresentResultsViewController(metagame::MatchResult result, battle::OnMatchEndEvent end) {
    const CancellationToken dismissed = DismissCancellationToken();
    TimeManager::SetState(TimeManager::State::Metagame);
    PlaySound(foundation::EVENTS::STOP_MX_GAMEPLAY);
    co_await Delay(1.8, dismissed);
    // A lost guild hunt that earned a chest sounds like a victory, in line with OnMatchEnd. This
    // reads the result, so it has to come before the result is moved away below.
    PlaySound(result.Won || HasEarnedChest(end) ? foundation::EVENTS::PLAY_SFX_MATCH_VICTORY
                                                : foundation::EVENTS::PLAY_SFX_MATCH_DEFEAT);
    PlaySound(foundation::EVENTS::PLAY_MX_MATCH_END);

    BattleResults results =
        BattleResults::Of(setup_.Match, setup_.AllStageConfigs, std::move(result), std::move(end.HomeStatistics));
    results.StageCode = setup_.StageConfig.StageCode();
    results.OnMatchEnded = Guard([this](MatchEnd choice) {
        PlaySound(foundation::EVENTS::STOP_MX_MATCH_END);
        // Whatever was chosen after a replay, it leads to the main hub: only the result and the
        // tab are kept, and the other fields fall back to their defaults.
        if (Is(MatchType::Replay))
            choice = {.ChoseGoToMainHub = true, .MatchResult = choice.MatchResult, .MainHubTab = choice.MainHubTab};
        TellEnd(std::move(choice));
    });
    if (!HasContext()) {
        alone_.ShowResults(std::move(results));
        co_return;
    }
    // The kind of results screen varies, but each is set up through GameplayResultsViewController,
    // so a new kind has to be one too.
    const ScreenPtr<> screen =
        co_await CreateResultsScreen(Factory(), setup_.Match->MatchType, setup_.StageConfig.Chapter, dismissed);
    screen.As<GameplayResultsViewController>()->Setup(std::move(results));
    Wireframe().EndGameplay();
    co_await PresentStackFullScreen(screen);
    // The cameras go last, once the results have been presented over the field; hidden earlier,
    // they would leave nothing behind the transition.
    cameras_->Hide();
}

// Once. Whoever is told closes the battle; with nobody to tell, it closes itself.
void GameplayViewController::TellEnd(MatchEnd end) {
    // The callback is taken out before it is called, so a second end cannot reach it again. Being
    // a local, it also stays valid if the call brings the screen down.
    const OnMatchEnded tell = std::exchange(setup_.OnMatchEnded, nullptr);
    if (!tell) return Close();
    tell(std::move(end));
}

}  // namespace ui
