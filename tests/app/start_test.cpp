/*
 * Covers the start of the game: the intro, the order of the reported steps, restarts at awkward
 * moments, the choice of language and errors that stop everything. Most tests use a RunningGame as
 * it is; where a game needs other options, they take only its device and build an app::Game on the
 * device's host. The reports in events.log and the collected problems show what the screen
 * doesn't.
 */
#include <gtest/gtest.h>
#include <malloc.h>

#include "app/running_game.h"
#include "app/startup/force_crash_behaviour.h"
#include "engine/core/log.h"
#include "foundation/storage/local_persistence_device.h"
#include "server/game_server.h"

namespace {

using testing::HasSubstr;
using testing::RunningGame;

TEST(Start, ANewPlayerSeesTheIntroOnce) {
    RunningGame game({.Account = "new"});
    // The back key must not skip the intro.
    game.Play("launch; expect IntroMotionView; back; expect IntroMotionView; wait-for MainHubView 20");
    EXPECT_THAT(game.DeviceFile("events.log"), HasSubstr(R"("completePercent":"100")"));
    // The second launch has only 2 to reach the hub, where the first had 20, and the intro's
    // report must still stand there once.
    game.Play("launch; wait-for MainHubView 2");
    EXPECT_EQ(game.Reported("Intro_MotionComplete"), 1);
    EXPECT_THAT(game.Problems(), testing::IsEmpty());
}

TEST(Start, ReportsItsStepsInOrder) {
    RunningGame game;
    game.Start();
    const std::string events = game.DeviceFile("events.log");
    std::size_t at = 0;
    for (const char* step :
         {"Initial_AnalyticsInitialized", "Initial_FacebookInitialized", "Initial_LocalizationInitialized",
          "Initial_LoadingStarted", "Initial_CacheLoaded", "Initial_LoadingDone"}) {
        // Each search begins at the step found before, so a step that was reported too early isn't
        // found and fails the test.
        at = events.find(step, at);
        ASSERT_NE(at, std::string::npos) << step;
    }
}

// Wherever it is when the restart comes: what the old start waited for must not go on.
TEST(Start, SurvivesARestartInEveryFrame) {
    RunningGame game;
    game.Launch();
    // The restarts come after 1, 2, 3 and up to 15 frames, so each of the 15 hits the start one
    // frame further on.
    for (int frames = 1; frames < 16; ++frames) {
        for (int frame = 0; frame < frames; ++frame) game.Host().RunFrame();
        game.Game().Restart();
    }
    // A second hub would mean that an old start went on beside the new one.
    game.Play("advance 2; expect MainHubView; expect-no MainHubView[1]; expect-no LoadingView; press buttonProfile");
    EXPECT_THAT(game.Problems(), testing::IsEmpty());
}

// The sanitizers only find what nobody points to any more; this also finds what some list goes on holding.
TEST(Start, ARestartGivesBackTheMemoryOfTheGameBefore) {
    RunningGame game;
    const auto kilobytesAfterRestarts = [&](int count) {
        for (int i = 0; i < count; ++i) {
            game.Play("press buttonProfile");
            game.Game().Restart();
            game.Play("advance 3; expect MainHubView");
        }
        const auto heap = mallinfo2();
        // In glibc's figures uordblks is what is in use in the arenas and hblkhd what was mapped
        // directly for large blocks; both are in bytes.
        return static_cast<std::int64_t>(heap.uordblks + heap.hblkhd) / 1024;
    };
    // The first three restarts fill the caches that are kept for good. The eight that follow may
    // then add less than 150 kB together, under 19 kB each.
    const std::int64_t before = kilobytesAfterRestarts(3);
    // The heap counts the freed blocks that its threads keep at hand, which make some 20 kB.
    EXPECT_LT(kilobytesAfterRestarts(8) - before, 150);
}

TEST(Start, TellsThatTheServerIsAway) {
    RunningGame device({.Account = "none"});
    // The game is built by hand to give it a port where the test's server doesn't listen. It
    // shares the device, so its starts still appear in the device's log.
    const app::Game game(device.Host(), {.Port = 1});
    device.Play("expect error_connection_message; expect finePrintText; press btn_try_again; expect btn_try_again");
    EXPECT_EQ(device.Starts(), 2);
    EXPECT_FALSE(game.HasFailed());
}

TEST(Start, KeepsTheLanguageThatWasChosen) {
    for (const auto& [stored, expected] : {std::pair("", "en"), {"fr", "fr"}}) {
        RunningGame game({.Language = stored});
        // The device says French in both rounds, yet the first ends in English: the device's
        // language isn't taken over.
        game.Host().Device().Info().language = "fr";
        game.Start();
        EXPECT_EQ(foundation::LocalPersistenceDevice::Language(), expected);
    }
}

TEST(Start, AMessageThatComesBeforeItsLanguageIsToldAgainInIt) {
    RunningGame game({.Account = "week", .Language = "de"});
    // The log-in fails before the German texts are there, so the button has to change its text
    // while the message is already open.
    game.Play(R"(fail authenticate 500; launch; expect btn_try_again "Nochmal")");
}

TEST(Start, SpeaksTheChosenLanguageFromTheFirstPictureOn) {
    RunningGame game({.Language = "de"});
    game.Start();  // which fetches the texts
    // An unanswered log-in holds the game at the loading screen, where the tip can be read at
    // leisure.
    game.Play("ignore authenticate; launch; expect LoadingView");
    const std::string tip = engine::Driver(game.Host()).TextOf("loadingMessageLabel");
    const std::string english = game.Host().Device().Folders().package + "/strings/en.json";
    // The tip is compared with the English texts: if it isn't among them, it was shown in the
    // chosen language.
    EXPECT_THAT(engine::ReadFile(english).value(), testing::Not(HasSubstr(tip))) << tip;
}

TEST(Errors, AnExceptionStopsTheGameAndSaysWhereTheLogIs) {
    RunningGame device;
    const app::Game game(device.Host(), {.Port = device.Server().Port()});
    engine::Driver player(device.Host(), engine::Leisurely);
    player.Expect("MainHubView");

    // Neither a logged error nor a cancelled task may stop the game; only an exception does.
    engine::LogError("an error that is no exception");
    []() -> engine::Task<> { co_await engine::NextFrame(engine::CancellationToken::Cancelled()); }().Forget();
    player.Advance(1);
    EXPECT_FALSE(game.HasFailed());

    // Touches are still blocked when the crash comes, as if a screen had been interrupted. The
    // button of the error message must work all the same.
    const engine::TouchBlock leftOver;
    device.Host().Scene().AddNode().Add<app::ForceCrashBehaviour>().ForceCrash(
        app::ForceCrashBehaviour::CrashType::ThrowException);
    player.Expect("fatal_error_message");
    EXPECT_FALSE(game.IsLoggedIn());
    // The label shows the path of the log, so the test opens exactly the file that the player is
    // pointed to.
    EXPECT_THAT(engine::ReadFile(player.TextOf("logFile")).value_or(""), HasSubstr("A crash that was asked for"));
    EXPECT_TRUE(device.Host().IsOpen());
    player.Press("btn_close_game");
    EXPECT_FALSE(device.Host().IsOpen());
}

TEST(Errors, AnotherThreadsExceptionDoesTheSame) {
    RunningGame device;
    const app::Game game(device.Host(), {.Port = device.Server().Port()});
    engine::Driver player(device.Host(), engine::Leisurely);
    player.Expect("MainHubView");
    // Nobody waits for this worker, so the exception has to find its own way to the game's thread.
    engine::StartOnWorker([] { throw std::runtime_error("a worker's mistake"); });
    player.Expect("fatal_error_message");
    EXPECT_THAT(engine::ReadFile(player.TextOf("logFile")).value_or(""), HasSubstr("a worker's mistake"));
}

}  // namespace
