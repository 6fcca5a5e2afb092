/*
 * Plays whole battles through the user interface against a server and checks how they run and how
 * they end. A Playtest carries out the commands, while the fixture finds the battle on the screen
 * stack, measures its speed in ticks and checks that the menus are properly restored. The campaign
 * stage, read before and after, shows whether a battle was counted.
 */
#include <gmock/gmock.h>

#include "app/game.h"
#include "battle/presentation/match/match_controller.h"
#include "battle/presentation/match/time_manager.h"
#include "battle/presentation/visuals/visual_model.h"
#include "engine/core/frame_loop.h"
#include "engine/driver/host.h"
#include "foundation/storage/local_persistence_volatile.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/match/stage_match.h"
#include "protocol/authenticate_payload.pb.h"
#include "server/route_context.h"
#include "tour/playtest/playtest.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/screens/battle/screen/battle_cameras.h"
#include "ui/screens/battle/screen/gameplay_view_controller.h"
#include "ui/screens/battle/screen/start_battle.h"

namespace ui {
namespace {

using battle::MatchType;
using battle::TimeManager;

class BattleScreen : public testing::Test {
protected:
    // Finds the screen by its type and throws if there is none. The reference is good only while
    // the battle is on the stack, so the tests fetch it anew each time.
    GameplayViewController& Battle() {
        for (const VCInfo& entry : test.Game().Screens().Presenter().Entries()) {
            if (auto* screen = dynamic_cast<GameplayViewController*>(entry.ViewController.Get())) return *screen;
        }
        throw std::runtime_error("no battle is on the stack");
    }
    int Stage() { return test.Provider().PlayerCache().CampaignStageId(); }
    // Builds the player's match for the current stage directly, so that a test can alter it before
    // the start.
    GameplaySetup CampaignSetup() {
        const auto& stage = test.Provider().ConfigCache().StagesConfig().GetCampaignStage(Stage());
        return {metagame::BuildPlayerMatch(test.Provider(), MatchType::Campaign, 0, stage), stage, {}, {}};
    }
    Task<bool> Start(GameplaySetup setup) {
        return StartBattle(*test.Game().Screens().Presenter().Peek()->ViewController, std::move(setup));
    }
    // Ticks that the battle makes in a second.
    int Pace() {
        // Counts ticks over one second of play: about 10 at normal speed, 20 and 40 at two and
        // four times, and 0 while the battle stands still.
        const int before = Battle().MatchController()->Tick();
        test.Play("advance 1");
        return Battle().MatchController()->Tick() - before;
    }
    // Checks that nothing of the battle is left behind: no view or curtain, no gameplay flag, the
    // fixed step back at a thirtieth and the time state back to the menus.
    void ExpectMenus() {
        test.Play("advance 1; expect-no GameplayView; expect-no battle_get_ready");
        EXPECT_FALSE(foundation::LocalPersistenceVolatile::InGameplay());
        EXPECT_FLOAT_EQ(FrameLoop::Current().FixedStep(), 1.0f / 30);
        EXPECT_EQ(TimeManager::CurrentState(), TimeManager::State::Metagame);
        const double before = FrameLoop::Current().Time();
        test.Play("advance 1");
        // A speed left over from the battle would show here, as loop time would no longer advance
        // by one second for each second played.
        EXPECT_NEAR(FrameLoop::Current().Time() - before, 1, 0.05);
    }

    tour::Playtest test{{.Account = "week"}};
};

// More than three flashes a second can bring on a seizure. At four times the speed ultimates follow each other faster.
TEST(BattleCameras, TheFieldStaysDarkFromOneUltimateToTheNext) {
    Host host({.headless = true, .graphics = false});
    auto& cameras = host.Scene().AddNode("Battle").Add<BattleCameras>();
    const auto* const shade = cameras.Owner().Find("Shade")->Get<WorldSprite>();
    const auto isDark = [shade] { return shade->GetColor().a > 0; };
    const auto run = [&host](int frames) {
        for (int i = 0; i < frames; ++i) host.RunFrame(1.0 / 60);
    };
    for (int cast = 0; cast < 8; ++cast) {
        cameras.ShowUltimate(true);
        // At 60 frames a second an ultimate lasts 0.3 seconds and the gap 0.08, which makes more
        // than two casts a second. The shade must outlast each gap, or every cast would add a
        // flash.
        run(18);
        cameras.ShowUltimate(false);
        run(5);
        EXPECT_TRUE(isDark()) << cast;
    }
    // Half a second without an ultimate must bring the light back, or a shade that never lifts
    // would pass too.
    run(30);
    EXPECT_FALSE(isDark());
}

TEST_F(BattleScreen, AVictoryAtFourTimesTheSpeedIsCountedOnceAndLeadsOn) {
    test.Play("team-level 200; press btn_begin playButton; expect GameplayView; advance 1");
    const int stage = Stage();
    std::vector<battle::VisualModel*> models;
    Battle().MatchController()->Owner().CollectInChildren(models);
    ASSERT_GE(models.size(), 5u);
    // Catches models that are on the field but have been left shrunken. The assertion before it
    // keeps the loop from passing over an empty list.
    for (const auto* model : models) EXPECT_GT(model->Owner().Scale().y, 0.3f) << model->Owner().Name();

    test.Play("press timeScale4xButton");
    EXPECT_NEAR(Pace(), 40, 2);
    // The button is pressed twice on purpose: the stage may still move on by one only.
    test.Play(
        "press autoPlayButton; wait-for nextStageButton 120; advance 1; press-twice nextStageButton; expect "
        "MatchSetupView");
    ExpectMenus();
    EXPECT_EQ(Stage(), stage + 1);
    test.Play("expect-in-sync");
    EXPECT_THAT(test.Problems(), testing::IsEmpty());
}

TEST_F(BattleScreen, ASpeedThatAnotherClubHasEarnedIsLeftBehind) {
    // Stores a higher speed and then moves the account to stage 2 and starts again. The battle
    // must run at the normal 10 ticks and ignore the stored value.
    test.Play("stage 2; setting GameplayTimeScale 3; start; battle Campaign; expect GameplayView; advance 1");
    EXPECT_NEAR(Pace(), 10, 1);
}

TEST_F(BattleScreen, GivingUpAndAFailedReportBothEndInTheMenus) {
    test.Play(
        "team-level 200; press btn_begin playButton; expect GameplayView; advance 1; press timeScaleButton; back; "
        "expect btn_abandon");
    const int stage = Stage();
    // The dialog opened by back stops the battle. Closing it must return to double speed, not to
    // normal.
    EXPECT_EQ(Pace(), 0);
    test.Play("back; advance 0.5");
    EXPECT_NEAR(Pace(), 20, 2);
    test.Play("press quitButton btn_abandon");
    ExpectMenus();

    // The report of this battle is made to fail, so the player gets an error to dismiss and the
    // stage stays as it was.
    test.Play("battle Campaign; fail reportMatch; finish-battle; press error_generic_button");
    ExpectMenus();
    EXPECT_EQ(Stage(), stage);
}

TEST_F(BattleScreen, AnotherEndOnTheServerCountsAndIsTold) {
    test.Play("team-level 200; press btn_begin playButton; expect GameplayView");
    const int stage = Stage();
    // Weakens the heroes on the server only, so its own reckoning of the battle ends differently
    // from the game's. The server's result counts: the stage stays and the player is told.
    test.OnServer([](server::RouteContext& context) {
        for (protos::DataInventoryHero& hero : *context.State().mutable_heroes()) hero.set_baselevel(1);
    });
    test.Play("allow-errors; finish-battle; expect battle_counts_as_replayed; press error_generic_button");
    ExpectMenus();
    EXPECT_EQ(Stage(), stage);
    test.Play("expect-in-sync");
}

TEST_F(BattleScreen, AConnectionLostInTheMiddleCostsNothing) {
    test.Play("team-level 200; press btn_begin playButton; expect GameplayView");
    const int stage = Stage();
    // The connection is cut in mid-battle, and the battle is played to its end all the same. The
    // stage moves on and both sides agree afterwards, so the report wasn't lost.
    test.Play("cut; advance 5; finish-battle; press tapToContinue");
    ExpectMenus();
    EXPECT_EQ(Stage(), stage + 1);
    test.Play("expect-in-sync");
}

TEST_F(BattleScreen, ResumingLeavesABuffChoiceWaiting) {
    test.Play("battle Gauntlet; expect selectButton; back; press btn_resume; advance 0.5");
    // The pause is over, but the choice of a buff still holds the battle, so resuming must not set
    // it running. Only confirming a choice does.
    EXPECT_EQ(Pace(), 0);
    test.Play("press selectButton[1] confirmButton");
    EXPECT_NEAR(Pace(), 10, 2);
    test.Play("finish-battle; press tapToContinue; expect-in-sync");
}

TEST_F(BattleScreen, ARowPlaysEachBattleOnceAndVisitorsCastWithoutAutoPlay) {
    test.Play(
        "form-legends; press TabBarButtonMainHub[1] pvpButton pvpLegendsButton beginButton playButton; expect "
        "PvpMatchSetupView; press playButton; expect GameplayView; advance 1");
    // With auto-play off and nothing pressed, any input that appears in the list must come from
    // the visitors.
    Battle().GetView().SetAutoPlayOn(false);
    test.Player().Until([this] { return !Battle().MatchController()->GetInputsList().empty(); }, 60);
    // The row ends with its third battle; a fourth would mean that one was started again.
    test.Play("finish-battle; expect \"Battle 3\"; expect-no \"Battle 4\"; press tapToContinue");
    ExpectMenus();
    EXPECT_THAT(test.Problems(), testing::IsEmpty());
}

TEST_F(BattleScreen, AHuntThatEarnsAChestIsCheeredAlthoughTheBossStands) {
    test.Play(
        "team-level 60; press TabBarButtonMainHub[0] guildButton goalRushButton playButton ItemView[0] playButton; "
        "press timeScale4xButton autoPlayButton; wait-for tapToContinue 60; expect resultsLabel \"GOOD HUNT!\"");
    const battle::MatchController& match = *Battle().MatchController();
    // Without this the loop over the enemies could pass with nobody in it. The boss must still be
    // there and idle while the heroes cheer.
    ASSERT_FALSE(match.EnemiesVisual().empty());
    for (const auto& [id, hero] : match.HeroesVisual())
        EXPECT_EQ(hero->VisualAnimator().CurrentStateHash(), NameId("Victory").value);
    for (const auto& [id, boss] : match.EnemiesVisual())
        EXPECT_EQ(boss->VisualAnimator().CurrentStateHash(), NameId("Idle").value);
}

TEST_F(BattleScreen, AReplayIsNotReportedAndAlwaysLeadsOut) {
    // Any report would run into this failure, so a replay that reaches the results undisturbed has
    // sent none.
    test.Play("team-level 200; fail reportMatch");
    const int stage = Stage();
    std::vector<MatchEnd> ends;
    GameplaySetup setup = CampaignSetup();
    setup.Match->MatchType = MatchType::ReplayCampaign;
    setup.OnMatchEnded = [&](MatchEnd end) { ends.push_back(std::move(end)); };
    Start(std::move(setup)).Forget();
    test.Play(
        "expect GameplayView; expect-no quitButton; finish-battle; expect-no nextStageButton; press tapToContinue; "
        "back");
    ASSERT_EQ(ends.size(), 1u);
    // The caller hears of no win, although the replayed match itself was won, so a replay can't be
    // mistaken for progress.
    EXPECT_TRUE(ends[0].ChoseGoToMainHub && !ends[0].HasWon && ends[0].MatchResult.Won);
    EXPECT_EQ(Stage(), stage);
}

TEST_F(BattleScreen, ABattleThatCannotBeLoadedTakesItsCurtainAway) {
    test.Play("allow-errors \"\"");
    GameplaySetup setup = CampaignSetup();
    // Takes the stats from the home heroes, so the battle can't be loaded. The start must then end
    // with false and leave the menus usable.
    for (auto& hero : *setup.Match->HomeHeroes) hero->Stats.reset();
    const Task<bool> started = Start(std::move(setup));
    test.Play("press error_generic_button");
    ExpectMenus();
    EXPECT_FALSE(started.Result());
}

TEST_F(BattleScreen, TheFirstBattleWaitsForTheTapOnTheCard) {
    test.Play(
        "stage 1; team-level 1; untaught FirstMatch; battle Campaign; wait-for onboarding_first_match_ultimate 60; "
        "advance 1");
    EXPECT_EQ(Pace(), 0);
    test.Play("tap");
    // The card stops the battle, and a tap that misses the spot it points to must not set it
    // going. Only following the hand casts the ultimate, which is the single input found below.
    EXPECT_EQ(Pace(), 0);
    test.Play("follow-hand 1; advance 3; expect-no onboarding_first_match_ultimate");
    EXPECT_EQ(Battle().MatchController()->GetInputsList().size(), 1u);
    test.Play("finish-battle; expect GameplayResultsView");
}

}  // namespace
}  // namespace ui
