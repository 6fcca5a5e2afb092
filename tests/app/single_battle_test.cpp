/*
 * Plays a single battle through its real screen: the choice of a buff, a pause and the way out.
 * The match's tick serves as the clock of the test: it must stand still while a choice or the
 * pause menu is open and go on afterwards. The end checks that leaving raises Left, destroys the
 * match and restores the time scale.
 */
#include "app/battle/single_battle.h"

#include <gtest/gtest.h>

#include "battle/presentation/match/match_controller.h"
#include "battle/presentation/match/time_manager.h"
#include "engine/driver/driver.h"
#include "engine/driver/host.h"
#include "ui/screens/battle/screen/gameplay_view_controller.h"

namespace app {
namespace {

TEST(SingleBattle, WaitsForTheChoiceOfABuffAndGoesOnWithIt) {
    engine::Host host({.screen = {108, 192}, .headless = true, .graphics = false});
    engine::Driver player(host);
    SingleBattle& single = ShowBattle(host, HC_SOURCE_DIR "/content/matches/campaign.json");
    player.WaitFor("selectButton[1]");
    // The reference doesn't keep the match alive: it turns empty once the match is destroyed,
    // which the end of the test relies on.
    const engine::Ref<battle::MatchController> match = single.Screen()->MatchController();
    const auto cards = single.Screen()->GetView().homeHeroCards;
    player.Advance(1);
    // Taken a second after the buttons appeared, so that the match has come to rest before the
    // three seconds are measured.
    const int tick = match->Tick();
    player.Advance(3);
    EXPECT_EQ(match->Tick(), tick);

    const std::size_t before = match->GetBuffInputsList().size();
    player.Press("selectButton[1]");
    player.Press("confirmButton");
    player.Advance(2);
    EXPECT_GT(match->Tick(), tick + 10);
    EXPECT_EQ(match->GetBuffInputsList().size(), before + 1);

    // Cards stand in the order of the field, whichever hero was loaded first.
    for (std::size_t i = 1; i < cards.size(); ++i) {
        // Goes from the card to its hero by id and takes where that hero is drawn, so neighbouring
        // cards can be compared from left to right.
        const auto place = [&](std::size_t card) {
            return match->HeroesVisual().at(cards[card]->HeroId())->VisualPosition().x;
        };
        EXPECT_LT(place(i - 1), place(i));
    }

    player.Press("quitButton");
    const int paused = match->Tick();
    player.Advance(1);
    EXPECT_EQ(match->Tick(), paused);
    player.Press("Resume");
    player.Advance(1);
    EXPECT_GT(match->Tick(), paused);

    // Left out of a pause, the game runs at its own speed again.
    bool left = false;
    const engine::Subscription leaving = single.Left.Subscribe([&left] { left = true; });
    // The battle is left from the pause menu on purpose, as the pause has changed the time scale,
    // which belongs to no single match.
    player.Press("quitButton");
    player.Advance(1);
    player.Press("Give up");
    player.Advance(1);
    EXPECT_TRUE(left);
    EXPECT_FALSE(match);
    EXPECT_EQ(battle::TimeManager::TimeScale(), 1);
}

}  // namespace
}  // namespace app
