/*
 * Plays the loss and the recovery of the server connection in a whole running game. The tests
 * steer a RunningGame with script text, provoke a cut line, a kick, a refused log-in, a failing
 * request or a long pause, and read the outcome from the screen, the session, the queue and the
 * reports in the event log. What tells the kinds of recovery apart is Starts(): it counts the
 * first start too, so 1 means that the game recovered in place and 2 that it was restarted once.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <utility>

#include "app/running_game.h"
#include "foundation/storage/local_persistence_volatile.h"
#include "metagame/framework/queue/metagame_request_queue.h"
#include "protocol/base.pb.h"
#include "protocol/change_club_badge.pb.h"
#include "protocol/routes/player.h"
#include "server/game_server.h"
#include "session/client/imetagame_client.h"
#include "ui/framework/root/scene_wireframe.h"

namespace {

using testing::RunningGame;

// A request that waits in the line and changes something on the server.
void ChangeBadge(RunningGame& game) {
    protos::ChangeClubBadgeArgs args;
    args.set_clubbadgemask(0x010101);
    game.Queue().Request<routes::ChangeClubBadge>(args, {}, {});
}

void FailOnce(RunningGame& game, const std::string& code) {
    // The failure is provoked, so the player must accept errors before the fault is armed.
    game.Player().AllowErrors("");
    // The fault hits a single badge change and is then used up, so it has to be armed before
    // ChangeBadge() is called.
    game.Server().Inject(std::string(routes::ChangeClubBadge::Route),
                         {.Kind = server::FaultKind::Fail, .Times = 1, .Code = code});
}

// The request enters the queue while the line is cut, so it can only go out once the connection is
// back. An idle queue then shows that it was sent, and a single start that no restart was needed.
TEST(Connection, ComesBackAfterADropAndSendsWhatWaited) {
    RunningGame game;
    game.Play("start; pace 10 0; cut; expect silentLoader");
    ChangeBadge(game);
    game.Play("wait-until-gone silentLoader 2; advance 1");
    EXPECT_TRUE(game.Game().IsLoggedIn());
    EXPECT_TRUE(game.Queue().IsIdle());
    EXPECT_EQ(game.Starts(), 1);
}

// With log-ins dropped, five attempts are reported and the game restarts once. The 30 that pass
// after the message show that it doesn't restart again by itself; the third start comes from the
// button.
TEST(Connection, RestartsAfterFiveVainAttemptsAndThenLeavesItToThePlayer) {
    RunningGame game;
    game.Play("start; drop authenticate; cut; wait-for error_connection_message 40; advance 30");
    EXPECT_EQ(game.Reported("AutoReconnecting"), 5);
    EXPECT_EQ(game.Starts(), 2);
    game.Play("back; expect error_connection_message; well; press btn_try_again; expect MainHubView; expect-in-sync");
    EXPECT_EQ(game.Starts(), 3);
}

// No attempt to reconnect is reported here, unlike after a cut. The profile is opened first so
// that the restart has a page to clear away.
TEST(Connection, AKickRestartsAtOnce) {
    RunningGame game;
    game.Play("press buttonProfile; kick; advance 2; expect MainHubView; expect-no closeCorner; expect-in-sync");
    EXPECT_EQ(game.Starts(), 2);
    EXPECT_EQ(game.Reported("AutoReconnecting"), 0);
}

// After `well` the server answers log-ins again, so an attempt left over from before the restart
// would succeed while the 20 pass. The message that still stands and the missing log-in prove that
// none was left.
TEST(Connection, ARestartEndsThePlannedReconnect) {
    RunningGame game;
    game.Play("start; pace 10 0; cut; expect silentLoader; drop authenticate");
    game.Game().Restart();
    game.Play("wait-for error_connection_message; well; advance 20; expect error_connection_message");
    EXPECT_FALSE(game.Game().IsLoggedIn());
}

TEST(Connection, ALossBetweenLogInAndHubIsMadeUpFor) {
    RunningGame game;
    game.Launch();
    // The two assertions pin the moment down: logged in, but the hub not yet there. Elsewhere the
    // loss would test another path.
    ASSERT_TRUE(game.Player().Until([&] { return game.Game().IsLoggedIn(); }));
    ASSERT_FALSE(game.Game().HasStarted());
    game.Game().Session().ForceDisconnect();
    game.Play("advance 5; expect-no error_connection_message; expect MainHubView");
    EXPECT_TRUE(game.Game().IsLoggedIn());
    EXPECT_EQ(game.Starts(), 1);
}

// As when the window is minimised during the intro film.
TEST(Connection, ALongPauseBeforeTheHubIsMadeUpFor) {
    RunningGame game({.Account = "new"});
    game.Play("launch; expect IntroMotionView; pace 10 0");
    // Sixty seconds are far above the limit for a pause, which lies between 20.5 and 21.5 in the
    // table of pauses below.
    game.Pause(60);
    game.Play("advance 3; expect-no error_connection_message; expect IntroMotionView; wait-for MainHubView 20");
    EXPECT_TRUE(game.Game().IsLoggedIn());
    EXPECT_EQ(game.Starts(), 1);
}

TEST(Connection, MaintenanceWaitsForThePlayer) {
    RunningGame game;
    // `launch` is the first start and every press of btn_retry makes another: one in vain, one
    // after `well`, and one for the failed request below, which gives the four at the end.
    game.Play("fail authenticate OXI-503; launch; expect maintenance_desc; press btn_retry; expect maintenance_desc");
    game.Play("well; press btn_retry; expect MainHubView");

    // The same code now comes from a request of the running game instead of the log-in, and must
    // lead to the same message. The back key must neither close it nor ask about leaving.
    FailOnce(game, "OXI-503");
    ChangeBadge(game);
    game.Play("expect maintenance_desc; back; expect-no exit_header; press btn_retry; expect MainHubView");
    EXPECT_EQ(game.Starts(), 4);
}

TEST(Connection, ARefusedLogInStandsInTheLogThatThePlayerIsToldOf) {
    // Both hosts are the loopback address, the second in a hexadecimal short form. Only the
    // spelling differs, and with it the message that the player gets.
    for (const auto& [host, told] : {std::pair("127.0.0.1", "error_login_failed"), {"0x7f.1", "error_login_refused"}}) {
        RunningGame game({.Host = host});
        game.Play(fmt::format("fail authenticate 500 \"Out of order\"; launch; expect {}", told));
        // The log keeps the server's code and text, which the message on the screen doesn't have
        // to show. The refusal still must not count as a problem of the game.
        EXPECT_THAT(game.DeviceFile("game.log"), testing::HasSubstr("500: Out of order"));
        EXPECT_THAT(game.Problems(), testing::IsEmpty());
        game.Play("well; press btn_try_again; expect MainHubView");
    }
}

TEST(Connection, AForcedUpdateStaysWhateverFollows) {
    RunningGame game;
    game.Platform().SetHasStore(true);
    // `well` and `cut` come after the button: neither a server that answers again nor a lost line
    // may replace the message or start the game anew.
    game.Play("fail authenticate OXI-010; launch; press btn_update; well; cut; advance 5; expect update_desc_other");
    EXPECT_THAT(game.Platform().Calls(), testing::Contains(testing::HasSubstr("details?id=com.heroclub.game")));
    EXPECT_EQ(game.Starts(), 1);
}

// One report of a retry and none of reconnecting: the request is repeated over the connection that
// is there.
TEST(Connection, ASmallFailureIsRetriedQuietly) {
    RunningGame game;
    FailOnce(game, "OXI-300");
    ChangeBadge(game);
    game.Play("expect silentLoader; wait-until-gone silentLoader 3");
    EXPECT_TRUE(game.Queue().IsIdle());
    EXPECT_EQ(game.Reported("Retry"), 1);
    EXPECT_EQ(game.Reported("AutoReconnecting"), 0);
}

// Outside a battle the disagreement is settled behind the blocker without a restart. During a
// battle the same code leads to a message, and its button brings the second start.
TEST(Connection, ADisagreementBlocksTheMenusAndStopsABattle) {
    RunningGame game;
    FailOnce(game, "OXI-500");
    ChangeBadge(game);
    game.Play("expect backgroundBlocker; wait-until-gone backgroundBlocker 3; expect-in-sync");
    EXPECT_EQ(game.Starts(), 1);

    // This flag alone makes the game believe in a battle; no match is played here.
    foundation::LocalPersistenceVolatile::SetInGameplay(true);
    FailOnce(game, "OXI-500");
    ChangeBadge(game);
    game.Play("expect battle_not_counted");
    // The battle ends by itself meanwhile.
    game.Game().Screens().PresentMainHub().Forget();
    game.Play("advance 2; press error_generic_button; expect MainHubView");
    EXPECT_EQ(game.Starts(), 2);
}

TEST(Connection, ALongQueueIsShownUntilItIsEmpty) {
    RunningGame game;
    game.Play("start; pace 10 0");
    // No script runs between the requests, so they pile up behind each other. Four of them make
    // two reports of a long queue.
    for (int i = 0; i < 4; ++i) ChangeBadge(game);
    EXPECT_EQ(game.Reported("MetagameReportLongQueue"), 2);
    EXPECT_TRUE(game.Player().Sees("silentLoader"));
    game.Play("wait-until-gone silentLoader 1");
}

TEST(Connection, TheEndOfTheGameWaitsForTheLineAndSaysSo) {
    RunningGame game;
    game.Play("start; pace 10 0; lag 2");
    ChangeBadge(game);
    bool isTold = false;
    // Finish() runs frames before it returns, so the message can only be caught from inside them.
    // `|=` keeps a sighting even if the message is gone again by the last frame.
    const auto seen = game.Host().Loop().On(engine::Phase::EndOfFrame).Subscribe([&] {
        isTold |= game.Player().Sees("connection_saving");
    });
    game.Game().Finish();
    EXPECT_TRUE(isTold);
    EXPECT_TRUE(game.Queue().IsIdle());
}

TEST(Connection, PausesEndAsTheirLengthAndTheClockSay) {
    // Seconds is the time spent in the background, ClockJump what the device's clock gains on top
    // of it. Blocks is asked right after the return, Reconnects after the game has had time to
    // recover.
    struct Case {
        const char* Name;
        double Seconds;
        int ClockJump;
        bool Buys, Blocks, Reconnects;
    };
    // A pause may last 20.5 seconds but not 21.5, unless a purchase explains it. A clock that was
    // set forces a new connection even after 5 seconds, and with both the clock decides: there is
    // a reconnect but no blocker.
    const Case cases[] = {
        {"a short pause", 20.5, 0, false, false, false}, {"a long pause", 21.5, 0, false, true, true},
        {"a purchase", 600, 0, true, false, false},      {"a clock that was set", 5, 3600, false, false, true},
        {"both", 60, 3600, false, false, true},
    };
    RunningGame game;
    for (const Case& each : cases) {
        SCOPED_TRACE(each.Name);
        // The cases share one game, so only the growth of the number since here counts.
        const int connection = game.Game().Session().ConnectionNumber();
        // Set in every case, false included, as the flag would otherwise stay on after the
        // purchase.
        foundation::LocalPersistenceVolatile::SetWaitingForPurchase(each.Buys);
        game.Pause(each.Seconds, each.ClockJump);
        EXPECT_EQ(game.Player().Sees("backgroundBlocker"), each.Blocks);
        game.Play("advance 3; expect-no backgroundBlocker; expect-no silentLoader");
        EXPECT_TRUE(game.Game().IsLoggedIn());
        // An attempt and its success count one each.
        EXPECT_EQ(game.Game().Session().ConnectionNumber() - connection, each.Reconnects ? 2 : 0);
    }
    EXPECT_EQ(game.Starts(), 1);
}

}  // namespace
