/*
 * Plays a campaign battle without a window and checks when its simulation stands still and when it
 * runs. The driver presses controls by name and advances time, while the controller's tick count
 * shows whether the match moves. The steps build on each other, from the buff choice through a
 * pause to leaving.
 */
#include "app/battle/battle_view.h"

#include <gtest/gtest.h>

#include "battle/presentation/match/time_manager.h"
#include "engine/driver/driver.h"
#include "engine/driver/host.h"

namespace app {
namespace {

TEST(BattleView, WaitsForTheChoiceOfABuffAndGoesOnWithIt) {
    engine::Host host({.screen = {108, 192}, .headless = true, .graphics = false});
    engine::Driver player(host);
    BattleView& view = ShowBattle(host, HC_SOURCE_DIR "/content/matches/campaign.json");
    player.WaitFor("buffCards[1]");
    player.Advance(1);
    // Taken once the cards are up; time then passes, and the tick must not.
    const int tick = view.Controller()->Tick();
    player.Advance(3);
    EXPECT_EQ(view.Controller()->Tick(), tick);

    const std::size_t before = view.Controller()->GetBuffInputsList().size();
    player.Press("buffCards[1]");
    player.Advance(2);
    EXPECT_GT(view.Controller()->Tick(), tick + 10);
    // One press must record exactly one input.
    EXPECT_EQ(view.Controller()->GetBuffInputsList().size(), before + 1);

    // Cards stand in the order of the field, whichever hero was loaded first.
    for (std::size_t i = 1; i < view.heroCards.size(); ++i) {
        // Finds a card's hero by id and returns its horizontal position on the field.
        const auto place = [&](std::size_t card) {
            return view.Controller()->HeroesVisual().at(view.heroCards[card]->Id())->VisualPosition().x;
        };
        EXPECT_LT(place(i - 1), place(i));
    }

    player.Press("pause");
    const int paused = view.Controller()->Tick();
    player.Advance(1);
    EXPECT_EQ(view.Controller()->Tick(), paused);
    player.Press("Resume");
    player.Advance(1);
    EXPECT_GT(view.Controller()->Tick(), paused);

    // Left out of a pause, the game runs at its own speed again.
    bool left = false;
    const engine::Subscription leaving = view.Left.Subscribe([&left] { left = true; });
    player.Press("pause");
    player.Press("Leave");
    player.Advance(1);
    EXPECT_TRUE(left);
    EXPECT_FALSE(view.Controller());
    // The time scale is static, so a pause left behind would reach the next battle.
    EXPECT_EQ(battle::TimeManager::TimeScale(), 1);
}

}  // namespace
}  // namespace app
