/*
 * Runs whole log-ins and requests of a client against a server in the same process, and compares
 * what both hold afterwards. A LocalGame owns the server and the device's folders; players come
 * and go within it, so a second log-in finds what the first one left. The tests move time on with
 * Until, Advance or Settle and wait there for callbacks. As opens the server's own state for a
 * player id, to change it between log-ins or to check it at the end.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <random>

#include "engine/device/files.h"
#include "foundation/storage/local_persistence_device.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/framework/player/metagame_player_client.h"
#include "metagame/framework/player/metagame_server_cache.h"
#include "metagame/framework/queue/metagame_error_handler.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/local_game.h"
#include "protocol/authenticate_payload.pb.h"
#include "protocol/base.pb.h"
#include "protocol/change_name.pb.h"
#include "protocol/gear.pb.h"
#include "protocol/routes/player.h"
#include "protocol/update_onboarding_step.pb.h"
#include "server/route_context.h"

namespace {

using metagame::HeadlessPlayer;
using metagame::MetagameProvider;
using testing::HasSubstr;
using testing::LocalGame;

TEST(Login, SecondLogInIsTheSamePlayerAndFetchesOnlyWhatChanged) {
    LocalGame game;
    std::string id;
    // Each stored configuration is a file of its own name in here, which the write time and the
    // damage below rely on.
    const std::string stored = game.Device().Folders().persistent + "/player.configurations/";
    std::filesystem::file_time_type written;
    {
        const auto player = game.LogIn();
        id = player->Provider().PlayerCache().PublicId();
        EXPECT_EQ(foundation::LocalPersistenceDevice::CachedPlayerId(), id);
        written = std::filesystem::last_write_time(stored + "hero");
        player->Provider().PlayerClient().ChangeName("Falcons");
        ASSERT_TRUE(game.Until([&] { return player->Provider().PlayerCache().IsServerNameSet(); }));
        // The player is destroyed at the end of the block, so the server must have answered both
        // changes first, or the second log-in might not find them.
        bool saved = false;
        player->Provider().PlayerClient().SetOnboardingState(5, metagame::Unguarded([&] { saved = true; }));
        ASSERT_TRUE(game.Until([&] { return saved; }));
    }
    // Damaged since: fetched anew.
    engine::WriteFile(stored + "feature_flag", "no gzip");
    const auto player = game.LogIn();
    EXPECT_EQ(player->Provider().PlayerCache().PublicId(), id);
    EXPECT_EQ(player->Provider().PlayerCache().Name(), "Falcons");
    EXPECT_EQ(player->Provider().PlayerCache().OnboardingStep(), 5u);
    // An unchanged write time shows that the hero file wasn't fetched and stored again, while the
    // flags, whose file was overwritten, are filled once more.
    EXPECT_EQ(std::filesystem::last_write_time(stored + "hero"), written);
    EXPECT_FALSE(player->Provider().ConfigCache().FeatureFlagConfig().StageIds.Empty());
}

TEST(Login, MayBeLeftAtAnyMoment) {
    LocalGame game;
    // The predicate says no count times and then yes, which makes Until a plain frame counter.
    const auto runFrames = [&](int count) { game.Until([&] { return count-- == 0; }); };
    // Leaves after 0, 1, 2 and so on up to 8 frames, then with growing gaps: 10, 12, 14, 16, 19.
    // The loop ends with the first player that got logged in before it was dropped, so the length
    // of a log-in needn't be known.
    for (int frames = 0, loggedIn = 0; !loggedIn; frames += 1 + frames / 8) {
        auto player = game.NewPlayer();
        player->Start();
        runFrames(frames);
        loggedIn = player->IsLoggedIn();
        player.reset();
        runFrames(20);  // what was under way finds nobody
    }
}

// Content in which one configuration is missing or wrong.
std::string ContentWith(LocalGame& game, const std::string& name, const char* json) {
    const std::string folder = game.Device().Folders().persistent + "/content";
    // Without an overwrite option copy fails on files that are already there, so the caller clears
    // the folder before every pass.
    std::filesystem::copy(HC_SOURCE_DIR "/content", folder, std::filesystem::copy_options::recursive);
    std::filesystem::remove(folder + "/" + name + ".json");
    if (json) engine::WriteFile(folder + "/" + name + ".json", json);
    return folder;
}

TEST(Login, EndsWithAnErrorWhenAConfigurationIsMissingOrMakesNoSense) {
    // One that the server itself has no use for.
    LocalGame place;
    // Null makes ContentWith leave the file out, the other case puts a plain string under Items.
    // The cast is needed because nullptr and a text have no common type for the list to deduce.
    for (const char* json : {static_cast<const char*>(nullptr), R"({"Event": {"Items": "soon"}})"}) {
        std::filesystem::remove_all(place.Device().Folders().persistent + "/content");
        LocalGame game({.ContentFolder = ContentWith(place, "notification", json)});
        const auto player = game.NewPlayer();
        player->Start();
        ASSERT_TRUE(game.Until([&] { return !player->LastError().empty(); }));
        EXPECT_THAT(player->LastError(), HasSubstr("notification"));
        EXPECT_FALSE(player->IsLoggedIn());
        // So that a later log-in asks for it.
        EXPECT_FALSE(engine::FileExists(game.Device().Folders().persistent + "/player.configurations/notification"));
    }
}

TEST(Login, GearThatIsNoLongerInTheContentIsKeptOutOfSight) {
    LocalGame game;
    std::string id, wearer;
    {
        const auto player = game.LogIn();
        id = player->Provider().PlayerCache().PublicId();
        wearer = player->Provider().HeroCache().GetAllHeroes().at(0)->Id();
    }
    game.Server().As(id, [&](server::RouteContext& context) {
        // One record is unworn and the other worn by a hero the player owns, because gear is
        // looked up both as a whole and by hero.
        for (const std::string& wornBy : {std::string(), wearer}) {
            protos::DataGear& gear = *context.State().add_datagears();
            gear.set_id("gone" + wornBy);
            gear.set_iteminfoid("gear_that_once_was");
            gear.set_heroid(wornBy);
        }
    });
    const auto player = game.LogIn();
    EXPECT_THAT(player->Provider().GearCache().GetGears(), testing::IsEmpty());
    EXPECT_THAT(player->Provider().GearCache().GetHeroGears(wearer), testing::IsEmpty());
    game.Server().As(id, [](server::RouteContext& context) { EXPECT_EQ(context.State().datagears_size(), 2); });
}

TEST(Login, RefusedNameGivesWayToTheOldOne) {
    LocalGame game;
    const auto player = game.LogIn();
    metagame::MetagamePlayerCache& cache = player->Provider().PlayerCache();
    metagame::MetagamePlayerClient& client = player->Provider().PlayerClient();
    std::vector<std::string> ends;
    const auto change = [&](const std::string& name) {
        // name is captured by value because the callbacks run after change has returned. ends
        // receives the name on success and the error code on failure, in order of arrival.
        client.ChangeName(name, metagame::Unguarded([&ends, name] { ends.push_back(name); }),
                          metagame::Unguarded([&ends](const std::string& code) { ends.push_back(code); }));
        EXPECT_EQ(cache.Name(), name);
    };
    change("Falcons");
    change("no");
    ASSERT_TRUE(game.Until([&] { return ends.size() == 2; }));
    EXPECT_THAT(ends, testing::ElementsAre("Falcons", "OXI-600"));
    // The second name was refused, and the cache goes back to the last one accepted, not to the
    // one from before the test.
    EXPECT_EQ(cache.Name(), "Falcons");
}

TEST(Login, FailedRequestIsTriedAgainUnlessItIsCritical) {
    struct Case {
        const char* Code;
        const char* Message;
        int TimesSent;
        const char* Outcome;  // as the caller hears it last
        bool LogsInAgain;
        bool GivesUp;
    };
    // An error of code 399 or 1200 with no message is sent a second time; the same 399 with a
    // message is not. The other codes split in two: 400 and E12 lead to a new log-in, while
    // OXI-010 and OXI-503 make the client give up.
    for (const Case& expected : std::initializer_list<Case>{{"399", "", 2, "done", false, false},
                                                            {"1200", "", 2, "done", false, false},
                                                            {"399", "x", 1, "399", true, false},
                                                            {"400", "", 1, "400", true, false},
                                                            {"E12", "", 1, "E12", true, false},
                                                            {"OXI-010", "", 1, "OXI-010", false, true},
                                                            {"OXI-503", "", 1, "OXI-503", false, true}}) {
        SCOPED_TRACE(expected.Code);
        LocalGame game;
        const auto player = game.LogIn();
        int logins = 0;
        const auto counting = player->LoggedIn.Subscribe([&] { ++logins; });
        game.Server().Inject(
            "metagame.playerHandler.changeName",
            {.Kind = server::FaultKind::Fail, .Times = 1, .Code = expected.Code, .Message = expected.Message});
        std::vector<std::string> ends, behind;
        int sent = 0;
        // Passed as a function, the arguments are made anew for each attempt, so sent counts how
        // often the request went out.
        const auto name = [&sent] {
            protos::ChangeNameArgs args;
            args.set_name("Falcons");
            ++sent;
            return args;
        };
        player->Queue().Request<routes::PlayerChangeName>(
            name, [&](const auto&) { ends.push_back("done"); }, [&](const auto& error) { ends.push_back(error.Code); });
        // This one carries an empty name, which is refused with OXI-600. That code proves that it
        // had its turn; OXI-800 means that it failed along with the request ahead of it.
        player->Queue().Request<routes::PlayerChangeName>([] { return protos::ChangeNameArgs(); }, nullptr,
                                                          [&](const auto& error) { behind.push_back(error.Code); });
        ASSERT_TRUE(game.Until([&] { return !ends.empty(); }));
        // A request that is repeated has already reported its first failure, so ends fills before
        // the repeat is through; the clock is moved on for it.
        if (expected.TimesSent == 2) game.Advance(1);
        ASSERT_TRUE(game.Until([&] { return !behind.empty() && logins == (expected.LogsInAgain ? 1 : 0); }));
        EXPECT_EQ(sent, expected.TimesSent);
        EXPECT_EQ(ends.back(), expected.Outcome);
        // Those that waited behind it fail once, or have their turn.
        EXPECT_EQ(behind, std::vector<std::string>{expected.TimesSent == 2 ? "OXI-600" : "OXI-800"});
        EXPECT_EQ(player->HasGivenUp(), expected.GivesUp);
    }
}

// Whatever happens on the way, each request ends once, those in the line in their order, and in the end client and
// server hold the same.
TEST(Login, SurvivesHundredsOfRandomFaults) {
    LocalGame game;
    const auto player = game.LogIn();
    metagame::MetagamePlayerCache& cache = player->Provider().PlayerCache();
    // A fixed seed gives the same random numbers on every run, so a failure can be repeated.
    // one(of) yields 0 to of - 1.
    std::mt19937 random(7);
    const auto one = [&](int of) { return static_cast<int>(random() % static_cast<unsigned>(of)); };

    // made and ended count requests through the player client, the other two those put straight
    // into the queue, whose order is checked. Both pairs must be equal at the end.
    int made = 0, ended = 0, inLine = 0, inLineEnded = 0;
    for (int step = 0; step < 400; ++step) {
        const std::string name = "club " + std::to_string(step);
        const auto end = metagame::Unguarded([&] { ++ended; });
        const auto failed = metagame::Unguarded([&](const std::string&) { ++ended; });
        switch (one(9)) {
            case 0:
                ++made;
                player->Provider().PlayerClient().ChangeName(one(5) ? name : "no", end, failed);
                break;
            case 1:
                ++made;
                player->Provider().PlayerClient().ChangeClubBadge({one(4), one(30), one(9)}, {}, end, failed);
                break;
            case 2:
                ++made;
                player->Provider().PlayerClient().CompleteOnboardingStep(
                    metagame::Onboarding::Step{std::uint64_t{1} << one(40)}, end, failed);
                break;
            case 3:
            case 4: {
                protos::UpdateOnboardingStepArgs args;
                args.set_step(cache.OnboardingStep());
                // One that fails quietly is sent again, and ends once more.
                const auto inOrder = [&, place = inLine++](const auto&) {
                    // place is the number drawn when the request was queued. When 4 ends,
                    // inLineEnded becomes 5; a second end of 4 finds 4 == 5 - 1 and is passed
                    // over, while any other number out of turn fails the check.
                    if (place == inLineEnded - 1) return;
                    EXPECT_EQ(place, inLineEnded++);
                };
                player->Queue().Request<routes::UpdateOnboardingStep>(args, inOrder, inOrder);
                break;
            }
            case 5: {
                static constexpr server::FaultKind kinds[] = {server::FaultKind::Delay, server::FaultKind::Fail,
                                                              server::FaultKind::DropRequest,
                                                              server::FaultKind::DropAnswer};
                // About half the faults are aimed at the route of the ordered requests. Times = 1
                // limits each to one hit, and ClearFaults later removes those still waiting.
                game.Server().Inject(
                    one(2) ? "*" : "metagame.playerHandler.updateOnboardingStep",
                    {.Kind = kinds[one(4)], .Times = 1, .Milliseconds = one(5), .Code = one(2) ? "E1" : "200"});
                break;
            }
            case 6:
                if (one(3) == 0) game.Server().DropConnections();
                break;
            case 7:
                if (one(6) == 0) game.Server().Kick();
                break;
            default:
                if (one(10) == 0) {
                    player->Restart();  // forgets all requests without a word
                    // Requests dropped by the restart never call back, so the counts are levelled
                    // here; otherwise the final wait couldn't end.
                    ended = made;
                    inLineEnded = inLine;
                }
                // Runs 0 to 19 passes of one frame each, since the inner predicate says yes at its
                // second call. The other steps ask for no frames, so requests pile up in between.
                for (int frame = one(20); frame > 0; --frame)
                    game.Until([waited = 0]() mutable { return waited++ > 0; });
        }
    }
    game.Server().ClearFaults();
    ASSERT_TRUE(game.Until([&] { return player->IsLoggedIn() && inLineEnded == inLine && ended == made; }))
        << player->LastError() << " " << inLineEnded << "/" << inLine << " " << ended << "/" << made;

    // Each as name, steps of the tutorial and badge.
    using State = std::tuple<std::string, std::uint64_t, std::uint64_t>;
    const auto shown = [&] {
        return State(cache.IsServerNameSet() ? cache.Name() : "", cache.OnboardingStep(), cache.ClubBadgeMask());
    };
    State known;
    game.Server().As(cache.PublicId(), [&](server::RouteContext& context) {
        known = {context.Player().username(), context.Player().onboardingstep(), context.Player().clubbadgemask()};
    });
    // The client may still be catching up. The result is left to the comparison below, which
    // prints both sides.
    game.Until([&] { return shown() == known; });
    EXPECT_EQ(shown(), known);
}

}  // namespace

// At whichever frame of the log-in the device falls asleep.
TEST(LogInClock, SleepDoesNotSetItBack) {
    testing::LocalGame game;
    const auto player = game.LogIn();
    // Dropping the connections forces a new log-in, and 1 to 11 frames of a millisecond each bring
    // it to a different point before the clock jumps 20 seconds.
    for (int frames = 1; frames < 12; ++frames) {
        ASSERT_TRUE(game.Settle(*player));
        game.Server().DropConnections();
        for (int frame = 0; frame < frames; ++frame) game.Advance(0.001);
        game.Advance(20);
        ASSERT_TRUE(game.Settle(*player));
        std::int64_t known = 0;
        game.Server().As(player->Provider().PlayerCache().PublicId(),
                         [&](server::RouteContext& context) { known = context.Now(); });
        // The client's clock may be at most one second behind the server's; if the sleep were
        // lost, it would be about 20 behind.
        EXPECT_LE(known - player->Provider().SafeClock().Now(), 1) << "asleep after frame " << frames;
    }
}
