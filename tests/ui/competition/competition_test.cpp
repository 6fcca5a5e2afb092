/*
 * Plays the arena, the legends, the gauntlet and the forest run through whole scripts, and checks
 * the map and ranking functions with small tables. The season tests read an end time from a cache,
 * move the clock past it with SkipTo and look at what the open screen does. Balances noted before
 * and after show that a season pays, and that coming back to the screen does not pay again.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/game.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/shooter/metagame_shooter_cache.h"
#include "metagame/progression/stages/metagame_chapters_config.h"
#include "metagame/social/leaderboard/listed_goals.h"
#include "metagame/social/pvp/metagame_pvp_arena_cache.h"
#include "metagame/social/pvp/metagame_pvp_legends_cache.h"
#include "tour/playtest/playtest.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/competition/forest/forest_run_map.h"
#include "ui/screens/competition/rankings/goal_rows.h"
#include "ui/screens/competition/rankings/score_text.h"

namespace ui {
namespace {

// Ends in a space so that further button names can follow in the same press step. ToArena is built
// from it in the same declaration, where the order from left to right guarantees that ToCompete is
// ready.
const std::string ToCompete = "press TabBarButtonMainHub[1] ", ToArena = ToCompete + "pvpButton pvpArenaButton";
// Begins with a space because it continues a press step that is already open.
const std::string FiveHeroes = " ItemView[0] ItemView[1] ItemView[2] ItemView[3] ItemView[4]";

// Turns an absolute time into a skip relative to the game's clock at the moment of the call. The
// string must therefore be played at once, as time spent in between would make it overshoot. It
// ends its own step, so the next one can be appended directly.
std::string SkipTo(tour::Playtest& test, std::int64_t time) {
    return "skip " + std::to_string(time - test.Provider().SafeClock().Now()) + "s; ";
}

// The free price is checked first, so the ticket that goes is a free one. Pressing play twice must
// still cost a single ticket.
TEST(Arena, ABattleTakesAFreeTicketAndMovesTheLadder) {
    tour::Playtest test({.Account = "week"});
    test.Play(ToArena + " beginButton; expect price_free");
    const auto& arena = test.Provider().PvPArenaCache();
    // Copied because `arena` refers to the live cache, which the battle changes.
    const int tickets = arena.FreeTickets();
    const std::int64_t score = arena.Leaderboard()->CurrentPlayer.Score;
    test.Play("press-twice playButton; press" + FiveHeroes + " playButton; finish-battle; press tapToContinue");
    test.Play("expect PvPOpponentRow; back; expect LeaderboardItem; expect-in-sync");
    EXPECT_EQ(arena.FreeTickets(), tickets - 1);
    // Compared for inequality, since a win and a loss both move the score.
    EXPECT_NE(arena.Leaderboard()->CurrentPlayer.Score, score);
}

TEST(Arena, ASeasonFreezesAndEndsOnTheOpenScreenAndPaysOnce) {
    tour::Playtest test({.Account = "week"});
    test.Play(ToArena + " beginButton playButton" + FiveHeroes + " playButton; finish-battle; press tapToContinue");
    test.Play("expect PvPOpponentRow; back; expect LeaderboardItem");
    // A copy, because the cache replaces its leaderboard when the season ends and the old times
    // and id are needed afterwards.
    const metagame::PvPArenaLeaderboard season = *test.Provider().PvPArenaCache().Leaderboard();
    // Noted before the first skip, so the later comparison covers what is paid at the freeze and
    // at the finish.
    const std::int64_t diamonds = test.Provider().CurrenciesCache().Hard();

    test.Play(SkipTo(test, season.UnixFreezeAt + 5) +
              "expect RewardPopupView; advance 1; back; expect LeaderboardItem");  // of the days that have passed
    // Between freeze and finish the begin button must not lead to the opponents.
    test.Play("press beginButton; advance 1; expect-no PvPOpponentRow");
    test.Play(SkipTo(test, season.UnixFinishAt + 5) + "expect RewardPopupView; back; expect LeaderboardItem");
    EXPECT_NE(test.Provider().PvPArenaCache().Leaderboard()->Id, season.Id);
    const std::int64_t paid = test.Provider().CurrenciesCache().Hard();
    EXPECT_GT(paid, diamonds);

    // Leaving and opening the arena again gives it a second chance to pay; the balance has to stay
    // as it was.
    test.Play("advance 5; back; press pvpArenaButton; expect LeaderboardItem; advance 1; expect-in-sync");
    EXPECT_EQ(test.Provider().CurrenciesCache().Hard(), paid);
}

TEST(Arena, ARefreshThatFailsUnderAPopupClosesTheScreenItself) {
    tour::Playtest test({.Account = "week"});
    // The failure is set after the arena has loaded, so it strikes the refresh at the season's end
    // while the records popup lies on top. Closing the error must lead to the hub, not to an arena
    // without a leaderboard.
    test.Play(ToArena + " recordButton; expect pvp_no_records; fail getPvPArenaLeaderboard");
    test.Play(SkipTo(test, test.Provider().PvPArenaCache().Leaderboard()->UnixFinishAt + 5) +
              "expect error_loading_pvp_arena; press error_generic_button; expect PvPHubView");
}

// Follows the arena's season without the freeze. form-legends runs before the screen is opened, so
// no heroes are picked on the way to the battle.
TEST(Legends, ASeasonEndsOnTheOpenScreenAndPaysOnce) {
    tour::Playtest test({.Account = "week"});
    test.Play("form-legends; " + ToCompete + "pvpButton pvpLegendsButton beginButton playButton btn_play");
    test.Play("finish-battle; press tapToContinue; expect PvPOpponentRow; back; expect LeaderboardItem");
    const metagame::PvPArenaLeaderboard season = *test.Provider().PvPLegendsCache().Leaderboard();
    const std::int64_t diamonds = test.Provider().CurrenciesCache().Hard();

    test.Play(SkipTo(test, season.UnixFinishAt + 5) + "expect RewardPopupView; back; expect LeaderboardItem");
    EXPECT_NE(test.Provider().PvPLegendsCache().Leaderboard()->Id, season.Id);
    const std::int64_t paid = test.Provider().CurrenciesCache().Hard();
    EXPECT_GT(paid, diamonds);

    test.Play("back; press pvpLegendsButton; expect LeaderboardItem; advance 1; expect-in-sync");
    EXPECT_EQ(test.Provider().CurrenciesCache().Hard(), paid);
}

TEST(ForestRun, ABattleThatIsTakenAwayFreesTheMap) {
    tour::Playtest test({.Account = "week"});
    test.Play(ToCompete + "forestRunButton playButton \"1\" beginButton; expect shooterProgressBar");
    // Closes the topmost screen from code, without a result for the battle. The map must not go on
    // waiting for one, so the same stage is started again.
    test.Game().Screens().Presenter().Peek()->ViewController->Close();
    test.Play("press \"1\" beginButton; expect shooterProgressBar");
}

TEST(Gauntlet, AnEndedRunIsReplacedAndAFailureIsToldOnce) {
    tour::Playtest test({.Account = "week"});
    test.Play(ToCompete + "gauntletButton; expect gauntletStages");
    // Refers to the live cache, so after the first skip UnixFinishAt gives the end of the new run.
    const auto& run = test.Provider().GauntletCache();
    const std::int64_t end = run.UnixFinishAt();
    test.Play(SkipTo(test, end + 5) + "advance 3; expect gauntletStages");
    // The second skip is measured from the new run's end and would go nowhere if the run had not
    // been replaced.
    ASSERT_GT(run.UnixFinishAt(), end);

    // The eight seconds leave time for a repeated refresh, yet one press must clear the error for
    // good and leave the player at the gauntlet button.
    test.Play("fail refreshGauntlet; " + SkipTo(test, run.UnixFinishAt() + 5) +
              "advance 8; press error_generic_button; advance 3; expect-no GenericPopupView; expect gauntletButton");
}

TEST(Gauntlet, APhaseIsPlayedToItsPrizeAndTheNextRunGoesOn) {
    tour::Playtest test({.Account = "week"});
    test.Play("team-level 200; " + ToCompete + "gauntletButton playButton" + FiveHeroes);
    // Plays three stages and the script after the loop a fourth, which completes the phase. The
    // heroes are picked once before it, so the line-up has to carry over from stage to stage.
    for (int stage = 1; stage < 4; ++stage)
        test.Play(
            "press playButton; finish-battle; press tapToContinue; expect gauntletStages; press playButton; expect "
            "MatchSetupView");
    test.Play(
        "press playButton; finish-battle; press tapToContinue; expect gauntlet_completed; back; expect gauntletStages; "
        "expect-no playButton; expect-in-sync");
    // The play button is gone after the prize and comes back with the next run, which goes on at
    // phase 2.
    test.Play(SkipTo(test, test.Provider().GauntletCache().UnixFinishAt() + 5) +
              "expect \"Phase 2\"; expect playButton");
}

TEST(ForestRun, TheLastStageCanBePlayedAgainWhenAllAreWon) {
    tour::Playtest test({.Account = "late"});
    // The state is patched before the forest is opened, so the map is built with the later stage
    // id.
    test.Play(R"(state '{"dataPlayer":{"shooterStageId":27}}'; )" + ToCompete +
              "forestRunButton playButton \"21\" beginButton; finish-battle; press tapToContinue; advance 6; "
              "expect ForestRunView; back; expect forestRunButton; expect-in-sync");
}

// Stage 5 belongs to chapter 1 and stages 6 to 8 to chapter 2, so the three letters for a reached
// id of 6 show that one chapter is listed.
TEST(ForestRun, TheMapEndsAtTheCloudAndKeepsACurrentStage) {
    metagame::MetagameStagesConfig stages;
    for (int id = 5; id <= 8; ++id) {
        auto& stage = stages.ShooterStages.emplace_back();
        stage.Id = id;
        stage.Chapter = id == 5 ? 1 : 2;
        stage.Stage = id - 5;
    }
    const auto states = [&](int reachedId, int firstHidden) {
        std::string letters;
        // Picks a letter by the enum's number: C is the current stage, U one before it and L one
        // after it.
        for (const ForestStage& stage : ListForestStages(stages, reachedId, firstHidden))
            letters += "CLU"[static_cast<int>(stage.Progress)];
        return letters;
    };
    EXPECT_EQ(states(6, 99), "CLL");
    EXPECT_EQ(states(7, 99), "UCL");
    // Id 9 lies beyond the last stage, so stage 8 stays current.
    EXPECT_EQ(states(9, 99), "UUC");
    // Hiding from stage number 3 removes the reached stage 8, and the current mark falls back to
    // stage 7.
    EXPECT_EQ(states(8, 3), "UC");
    EXPECT_EQ(states(6, 1), "");
}

TEST(Rankings, GoalsOpenAboveTheFirstThatWaitsAmongThoseListed) {
    metagame::MetagameChaptersConfig chapters;
    chapters.Chapters.resize(20);
    // Twenty chapters cut these five goals to three. The two goals of the next case both lie above
    // twenty and are still listed, and the tower's goals are not held to the chapters.
    EXPECT_EQ(metagame::CountListedGoals({"campaignstage", {}, {5, 10, 15, 20, 25}}, chapters), 3);
    EXPECT_EQ(metagame::CountListedGoals({"campaignstage", {}, {30, 40}}, chapters), 2);
    EXPECT_EQ(metagame::CountListedGoals({"worldtower", {}, {5, 10}}, chapters), 2);
    const struct {
        int achieved;
        std::vector<int> collected;
        int rows, first;
        // The list opens one row above the first uncollected goal: with 0 and 1 collected, goal 2
        // is next and row 1 comes first. The result stays between 0 and the last row. In the
        // fourth case goals 3 and 4 are achieved but lie outside the three rows, so nothing waits;
        // the last case has no rows at all.
        bool waits;
    } cases[] = {{0, {}, 5, 0, false},
                 {5, {0, 1}, 8, 1, true},
                 {2, {0, 1}, 5, 1, false},
                 {5, {0, 1, 2}, 3, 2, false},
                 {1, {}, 0, 0, false}};
    for (const auto& row : cases) {
        metagame::LeaderboardGoal goal;
        goal.AchievedGoals = row.achieved;
        metagame::PlayerLeaderboardGoal player;
        player.CollectedGoalIndexes = row.collected;
        EXPECT_EQ(GetFirstGoalRow(goal, player, row.rows), row.first);
        EXPECT_EQ(FindWaitingGoal(goal, player, row.rows).has_value(), row.waits);
    }
}

TEST(Rankings, AScoreBeyondTheEndIsTheLastStage) {
    tour::Playtest test({.Account = "day"});
    const auto& stages = test.Provider().ConfigCache().StagesConfig();
    metagame::LeaderboardPlayer player;
    // Needs more than 32 bits. Cut down to an int it would become 0 and show the first stage
    // instead of the last.
    player.Score = 1LL << 40;
    EXPECT_EQ(GetScoreText("campaignstage", player, stages), "Stage " + stages.CampaignStages.back().StageCode());
    EXPECT_EQ(GetScoreText("faction_ice", player, stages), std::to_string(stages.FactionTowerStages.size()));
    player.Score = 0;
    EXPECT_EQ(GetScoreText("campaignstage", player, stages), "Stage 1-1");
}

}  // namespace
}  // namespace ui
