/*
 * Checks the shooter stages first as data, then as matches. Layouts are reduced to the number of
 * their targets and the span of their y, with no game behind them. Matches that the factory builds
 * are played tick by tick to their end, with Steer choosing a lane before each update or with
 * nobody moving. The last test looks at what the factory puts into a match and when it returns
 * none.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/events/match_events.h"
#include "battle/simulation/match/simulation_data_factory.h"
#include "battle/stages/shooter_factory.h"
#include "battle/stages/shooter_layout.h"
#include "battle/stages/steering.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/local_game.h"

namespace battle {
namespace {

using namespace shooter;

/// How many there are, and the least and greatest y that they can have.
struct Total {
    int count = 0, first = 9999, last = 0;
    bool operator==(const Total&) const = default;
};

/// Enemies and props; what names neither is left out.
std::pair<Total, Total> TotalsOf(const Layout& layout) {
    Total enemies, props;
    for (const Targets& formation : layout.Formations) {
        for (const auto& [what, x, y] : formation) {
            // The roster is asked first, so an id found in both lists counts as an enemy.
            const bool isEnemy = std::ranges::count(layout.Roster, what.Id, &EnemyKind::Id) > 0;
            if (!isEnemy && std::ranges::count(layout.Props, what.Id, &metagame::PropConfig::PropId) == 0) continue;
            Total& total = isEnemy ? enemies : props;
            // High lies just past the range: a y drawn from 100 to 110 is 109 at most. Low takes
            // part in the maximum too, for a target whose High isn't above its Low.
            total = {total.count + 1, std::min(total.first, y.Low), std::max({total.last, y.Low, y.High - 1})};
        }
    }
    return {enemies, props};
}

TEST(ShooterLayouts, HaveTheirTotals) {
    // Each row lists the layouts that share the same totals. The first says that 1 and 7 have 62
    // enemies with y from 925 to 3399 and 12 props from 768 to 2733.
    const std::tuple<std::vector<int>, Total, Total> forest[] = {
        {{1, 7}, {62, 925, 3399}, {12, 768, 2733}},     {{2, 8}, {85, 983, 3700}, {11, 767, 3000}},
        {{3, 9}, {105, 1152, 3423}, {15, 847, 2943}},   {{4, 10}, {54, 717, 3400}, {15, 967, 3000}},
        {{5, 11}, {82, 1140, 3600}, {15, 790, 3000}},   {{6, 12}, {86, 940, 3522}, {15, 800, 2863}},
        {{13}, {60, 1062, 3645}, {15, 790, 3058}},      {{14, 18}, {82, 933, 3725}, {15, 790, 2860}},
        {{15, 19}, {101, 1058, 3317}, {16, 790, 3158}}, {{16}, {86, 790, 3346}, {16, 955, 3155}},
        {{17, 20}, {68, 1075, 3467}, {15, 790, 2860}}};
    for (const auto& [numbers, enemies, props] : forest)
        for (const int number : numbers) EXPECT_EQ(TotalsOf(ForestLayout(number)), std::pair(enemies, props)) << number;

    const std::pair<Total, Total> campaign[] = {{{49, 1150, 3000}, {10, 847, 3500}},
                                                {{80, 1090, 3375}, {13, 868, 3800}},
                                                {{84, 734, 3300}, {11, 1068, 4200}},
                                                {{147, 953, 4680}, {12, 757, 4500}}};
    for (int number = 1; number <= 4; ++number) EXPECT_EQ(TotalsOf(CampaignLayout(number)), campaign[number - 1]);

    int beyondTheLine = 0;
    for (const Targets& formation : CampaignLayout(4).Formations)
        for (const Target& target : formation)
            beyondTheLine += target.What.Id.starts_with("shooter_") && target.Y.Low > 4300;
    EXPECT_EQ(beyondTheLine, 44);
}

TEST(ShooterLayouts, AMirrorTurnsPairsAndDrawnRanges) {
    engine::Random random(1);
    // The pack has the same set of x when mirrored, so only the order within its pairs shows the
    // turn. The range from -85 up to but without -75 has its ends negated and swapped: 75 up to
    // but without 85, hence the extremes 75 and 84.
    const Layout layout{{}, {}, {FivePack("a", 0, 100), Times(200, {{"b", Drawn(-85, -75), 0}})}};
    std::vector<int> xs;
    for (const auto& spawn : layout.Mirrored().PlaceTargets(random)) xs.push_back(spawn.SpawnPos().X);
    EXPECT_THAT(std::vector(xs.begin(), xs.begin() + 5), testing::ElementsAre(0, -5, 5, -5, 5));
    EXPECT_EQ(*std::min_element(xs.begin() + 5, xs.end()), 75);
    EXPECT_EQ(*std::max_element(xs.begin() + 5, xs.end()), 84);
}

// Runs the match until it stops by itself and returns the event that reported the end. The
// subscription has to precede the updates; without an event the result stays as constructed.
OnMatchEndEvent Play(const Match& match, bool steers) {
    OnMatchEndEvent result;
    GameSimulation run(SimulationDataFactory::CreateSimulationData(match));
    run.Events().Subscribe<OnMatchEndEvent>([&result](const OnMatchEndEvent& end) { result = end; });
    while (run.IsRunning()) {
        if (steers) Steer(run);
        run.Update();
    }
    return result;
}

// The order of the members matters: the player comes from the game and the provider from the
// player, and they are destroyed in reverse.
struct ShooterStages : testing::Test {
    testing::LocalGame game;
    std::unique_ptr<metagame::HeadlessPlayer> player = game.LogIn();
    metagame::MetagameProvider& provider = player->Provider();
};

TEST_F(ShooterStages, AllEndBeforeTheirTimeAndSteeringWinsTheFirst) {
    const auto play = [](const ShooterMatch& stage, bool mustBeWon) {
        SCOPED_TRACE(stage.Match->MatchTitle.value());
        const OnMatchEndEvent end = Play(*stage.Match, true);
        EXPECT_GT(end.TotalDamageHome, 0);
        // The bound takes ten ticks for a second: a match of 120 seconds must be over before tick
        // 1200.
        EXPECT_LT(end.FinalTick, stage.Match->MatchDurationSeconds * 10);
        EXPECT_TRUE(end.HomeVictory || !mustBeWon);
    };
    engine::Random random(1);
    for (int stage = 1; stage <= 20; ++stage)
        play(ShooterFactory::GetForestRunMatch(provider, stage, random).value(), stage <= 3);
    for (int stage = 1; stage <= 4; ++stage) play(ShooterFactory::CreateShooterMatch(provider, stage).value(), true);
    EXPECT_FALSE(Play(*ShooterFactory::GetForestRunMatch(provider, 1)->Match, false).HomeVictory) << "standing still";
}

TEST_F(ShooterStages, TheStageGivesTheTitleAndItsLayoutTheRest) {
    const ShooterMatch forest = ShooterFactory::GetForestRunMatch(provider, 99).value();
    EXPECT_EQ(forest.Match->MatchTitle, "Stage 99");
    EXPECT_EQ(forest.StageConfig.Id, 6);
    EXPECT_EQ(forest.Match->HomeHeroes->size(), 5u);
    // The division is one of whole numbers: 109040 / 100 gives 1090. Layouts 6 and 12 have 940 as
    // the least y of their enemies.
    EXPECT_EQ(forest.Match->HeroTargetSpawns->at(0).SpawnPosY, 940 * 116 / 100);

    const MatchEnemy demon = ShooterFactory::CreateShooterMatch(provider, 4)->Match->Enemies->back();
    EXPECT_THAT(demon.Stats.value(), testing::ElementsAre(200, 200, 15000, 10, 2000, 100, 100));
    EXPECT_EQ(demon.EffectResist->At("Stun"), 100);

    EXPECT_FALSE(ShooterFactory::CreateShooterMatch(provider, 5));
    // This has to stay last, as it empties the configuration that the provider serves.
    provider.ConfigCache().StagesConfig().ShooterStages.clear();
    EXPECT_FALSE(ShooterFactory::GetForestRunMatch(provider, 1));
}

}  // namespace
}  // namespace battle
