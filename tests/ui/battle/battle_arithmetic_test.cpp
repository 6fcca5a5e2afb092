/*
 * Checks the calculations behind the battle screen and its results one by one, without a running
 * game: speed buttons, stars, frame rate, mission list, score texts and chart data.
 */
#include <gmock/gmock.h>

#include "ui/screens/battle/results/battle_results.h"
#include "ui/screens/battle/screen/battle_rules.h"
#include "ui/screens/battle/test/simulation_bars.h"
#include "ui/screens/battle/view/gameplay_framerate_monitor.h"
#include "ui/screens/battle/view/gameplay_shooter_progress_bar_view.h"

namespace ui {
namespace {

TEST(BattleArithmetic, SpeedButtonsLeadBackToTheNormalSpeed) {
    const struct {
        const char *Pressed, *From, *To, *Tip;
    } cases[] = {{"2x", "1x", "2x", "increased"},
                 {"2x", "2x", "1x", "default"},
                 {"2x", "4x", "2x", "decreased"},
                 {"4x", "2x", "4x", "quadrupled"},
                 {"4x", "4x", "1x", "default"}};
    for (const auto& test : cases) {
        const std::string from = test.From;
        // The two flags tell which speed is on; with neither set it is 1x. Pressing the button of
        // the current speed returns to 1x.
        const SpeedChange change = ChangeSpeed(test.Pressed, from == "2x", from == "4x");
        EXPECT_EQ(change.Label, test.To) << test.Pressed << " at " << from;
        EXPECT_EQ(change.Tip, std::string("btn_timescale_") + test.Tip);
    }
}

// Stars follow the position of the last threshold reached, not how many were reached: 5 heroes
// against 9, 8 and 4 reach only the third and get 3 stars.
TEST(BattleArithmetic, TheLastThresholdThatIsReachedGivesTheStars) {
    const struct {
        int Heroes;
        std::vector<int> Thresholds;
        int Stars;
    } cases[] = {{1, {3, 6, 10}, 0}, {6, {3, 6, 10}, 2}, {10, {3, 6, 10}, 3}, {5, {9, 8, 4}, 3}, {5, {}, 0}};
    for (const auto& test : cases)
        EXPECT_EQ(CountShooterStars(test.Heroes, test.Thresholds), test.Stars) << test.Heroes;
}

TEST(BattleArithmetic, EachBattleHasAFrameRateOfItsOwn) {
    GameplayFramerateMonitor monitor;
    monitor.Run();
    // A run as short as this gives no rate, and -1 says so.
    monitor.AddFrame(0.0004);
    EXPECT_EQ(monitor.Stop(), -1);
    // The rate is cut off, not rounded: 1 / 0.017 is 58.8 and gives 58. The same monitor is used
    // again, so a frame left over from the run before would spoil the 10.
    for (const auto& [seconds, rate] : {std::pair(0.017, 58), std::pair(0.1, 10)}) {
        monitor.Run();
        monitor.AddFrame(seconds);
        EXPECT_EQ(monitor.Stop(), rate);
    }
}

TEST(BattleArithmetic, ResultsPickTheirHeroAndTheirMissions) {
    const auto hero = [](std::int64_t damage) { return ResultHero{"", "", "", 1, damage}; };
    // Empty places are passed over but keep their index, and a hero without damage can still be
    // chosen. Among equals the first wins, and a team of empty places has no winner.
    EXPECT_EQ(FindMostDamaging({std::nullopt, hero(0)}), 1u);
    EXPECT_EQ(FindMostDamaging({hero(3), hero(7), hero(7)}), 1u);
    EXPECT_FALSE(FindMostDamaging(ResultTeam(5)));

    std::string listed;
    // Of the two missions named a, the one with progress 3 stays. The finished one leads the list,
    // while the one already past its goal, 6 of 5, is left out.
    for (const auto& mission : ListMissions({{"", "", "", "a", 1, 5, false},
                                             {"", "", "", "b", 4, 5, false},
                                             {"", "", "", "over", 6, 5, true},
                                             {"", "", "", "a", 3, 9, false},
                                             {"", "", "", "done", 1, 1, true}}))
        listed += mission.LocalizedMissionName + std::to_string(mission.Progress) + " ";
    EXPECT_EQ(listed, "done1 b4 a3 ");

    EXPECT_EQ(ToScoreLine(1200, 0), "1200 <color=#BCFFAE>(+0)</color>");
    EXPECT_EQ(ToScoreLine(1200, -5), "1200 <color=#FFAEAE>(-5)</color>");
    // The count covers a third of the way, 333 of 1000. For 20 that would be only 6, but it moves
    // 13, and the next step ends exactly on 20.
    EXPECT_EQ(CountOn(0, 1000), 333);
    EXPECT_EQ(CountOn(0, 20), 13);
    EXPECT_EQ(CountOn(13, 20), 20);
}

TEST(BattleArithmetic, ChartsCountEqualScores) {
    // Differences are the first score minus the second, so 3 to 10 counts as -7, and a draw is
    // written +0.
    const SimulationScores scores{{12, 0}, {3, 10}, {12, 0}, {5, 5}, {12, 0}, {5, 5}};
    EXPECT_EQ(GetScoreDiffs(scores), (Spread{{"-7", 1}, {"+0", 2}, {"+12", 3}}));
    EXPECT_EQ(GetScoreAggregation(scores), (Spread{{"3x10", 1}, {"5x5", 2}, {"12x0", 3}}));
}

}  // namespace
}  // namespace ui
