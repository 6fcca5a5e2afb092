/*
 * Runs remote configuration, A/B tests and network time against a game server started in this
 * process, and checks the parsers of times and requests by themselves. Tests start a download, run
 * frames until its answer is in, then look at the recorded addresses, the stored document or the
 * event log. Time moves by a hand clock, except where a test sleeps to let the real network work.
 */
#include <gmock/gmock.h>

#include <thread>

#include "engine/core/frame_loop.h"
#include "engine/run_frames.h"
#include "server/game_server.h"
#include "services/network/app_date_time.h"
#include "services/network/stored_time.h"
#include "services/remote/ab_test.h"
#include "services/remote/remote_config.h"
#include "services/reported_events.h"

namespace services {
namespace {

using namespace std::chrono_literals;
using foundation::ToEpoch;
using testing::EndsWith;

struct Greeting {
    std::string Text;
    FIELDS(Text)
};

// The real HTTP code against the pages of the real server, whose clock is a day ahead.
struct RemoteTest : testing::Test {
    static constexpr std::int64_t ServerTime = 1'700'086'400;

    RemoteTest() {
        const std::string folder = device->Folders().temporary;
        engine::MakeFolder(folder + "/content/server");
        engine::WriteFile(folder + "/content/server/settings.json", R"({"RemoteConfigLogin": "me:secret"})");
        engine::WriteFile(folder + "/content/server/remote_config.json", R"({"Greeting": {"Text": "hi"}, "QelABTests":
            {"tests": [{"name": "red", "version": 3, "groups": ["on"]}, {"name": "old", "state": "finished"}]}})");
        // Started only after its pages are written, and before the address is built, since the
        // port is known only then.
        game.emplace(server::ServerOptions{.ContentFolder = folder + "/content",
                                           .DataFolder = folder + "/server",
                                           .UtcMilliseconds = [] { return ServerTime * 1000; }});
        url = "http://127.0.0.1:" + std::to_string(game->WebPort());
    }
    RemoteConfig::Service Service(std::string password = "secret") {
        // Notes each address and keeps the task, so that tests can count requests and wait for the
        // latest. The lambda holds this fixture, which must outlive the configuration.
        return {.Url = url, .UserName = "me", .Password = password, .Get = [this](auto request, auto token) {
                    asked.push_back(request.url);
                    underWay = SecureNetworking::GetResponse(request, token);
                    return *underWay;
                }};
    }
    void RunUntil(const std::function<bool()>& done) {
        testing::RunFramesUntil(loop, done);
        ASSERT_TRUE(done());
    }
    void Settle() {
        // Looks at underWay afresh at each check, so a request started while an answer is handled
        // is waited for too. At least one request must have been made before.
        RunUntil([this] { return underWay->IsDone(); });
    }
    void Pause(double seconds) {
        device->Platform().Paused.Raise(true);
        clock.Advance(seconds);
        device->Platform().Paused.Raise(false);
    }

    engine::HandClock clock;
    engine::FrameLoop loop{&clock};
    engine::TemporaryDevice device;
    ReportedEvents events;
    std::optional<server::GameServer> game;
    std::string url;
    std::vector<std::string> asked;
    std::optional<engine::Task<std::optional<SecureNetworking::Response>>> underWay;
};

TEST_F(RemoteTest, TheDocumentOutlivesTheRunAndAFailedUpdate) {
    {
        RemoteConfig config(Service());
        EXPECT_EQ(RemoteConfig::Get<Greeting>("Greeting", {"none"}).Text, "none");
        config.Download();
        Settle();
        // Coming back after 660 seconds starts no new download; coming back one second later does.
        Pause(660);
        EXPECT_EQ(asked.size(), 1u);
        Pause(1);
        EXPECT_EQ(asked.size(), 2u);
    }
    RemoteConfig config(Service("wrong"));
    bool failed = false;
    const auto listening = config.DownloadFailed.Subscribe([&] { failed = true; });
    config.ForceUpdate();
    RunUntil([&] { return failed; });
    EXPECT_EQ(RemoteConfig::Get<Greeting>("Greeting").Text, "hi");
    EXPECT_EQ(RemoteConfig::Get<Greeting>("Absent", {"none"}).Text, "none");
}

TEST_F(RemoteTest, AGroupIsReportedOnceAndItsTestNamedInLaterDownloads) {
    RemoteConfig config(Service());
    const ABTest tests(config);
    config.Download();
    Settle();
    // A second Changed must not report the group again. The next address carries abt[red]=3 with
    // escaped brackets, and the finished test is absent from it.
    config.Changed.Raise();
    config.Download();
    EXPECT_THAT(asked.back(), EndsWith("/config?abt%5Bred%5D=3"));
    EXPECT_THAT(events.With("ABTestAttribution"), testing::ElementsAre(testing::HasSubstr(R"("on")")));
}

TEST_F(RemoteTest, AUserWhoTakesNoPartStaysOut) {
    device->Settings().SetInt("Qel.ABTests.DisableTestsForUser", 1);
    RemoteConfig config(Service());
    const ABTest tests(config);
    config.Download();
    Settle();
    // One Download leads to two requests: the first answer makes the test known, and the second
    // request names it with its version negated, 3 becoming -3.
    EXPECT_THAT(asked, testing::ElementsAre(EndsWith("/config?"), EndsWith("/config?abt%5Bred%5D=-3")));
    EXPECT_EQ(ABTest::KnownTests().at(0).version, -3);
    EXPECT_THAT(events.With("ABTestAttribution"), testing::IsEmpty());
}

TEST_F(RemoteTest, TheClockTrustsTheNetworkAndNotTheDevice) {
    {
        const AppDateTime time({{}, 123}, HTTPClock(url + "/time"));
        // Real time for the answer to arrive while no frame reads it. The 500 seconds before it is
        // read must not show in the result; only the 60 after validation do.
        std::this_thread::sleep_for(20ms);
        Pause(500);  // with the answer unread
        RunUntil(AppDateTime::Validated);
        clock.Advance(60);
        EXPECT_EQ(ToEpoch(AppDateTime::UtcNow()), ServerTime + 60);
    }
    const AppDateTime offline({{}, 123}, HTTPClock(""));
    EXPECT_EQ(ToEpoch(AppDateTime::UtcNow()), ServerTime + 60);
    device->Platform().Paused.Raise(true);
    // The device's clock jumps an hour during the pause. While the time is not validated, neither
    // that hour nor the 30 seconds after it are added to the stored moment.
    clock.SetUtc(loop.UtcSeconds() + 3600);
    device->Platform().Paused.Raise(false);
    clock.Advance(30);
    EXPECT_FALSE(AppDateTime::Validated());
    EXPECT_EQ(ToEpoch(AppDateTime::UtcNow()), ServerTime + 60);
}

TEST(NetworkClocks, TakeOnlySoundReplies) {
    std::string reply(48, '\0');
    // In an NTP reply 0x24 means version 4 in server mode, and the next byte is the stratum, where
    // 0 marks a refusal. The sending time starts at byte 40: four bytes of seconds since 1900,
    // then a binary fraction, so 0x80 is half a second.
    reply.replace(0, 2, "\x24\x02");
    EXPECT_FALSE(NtpClock::ReadReply(reply)) << "no time stamp";
    reply.replace(40, 5, "\xE8\xF1\xA4\xC0\x80");
    EXPECT_EQ(ToRoundTripText(NtpClock::ReadReply(reply).value()), "2023-11-05T05:21:04.5000000Z");
    EXPECT_FALSE(NtpClock::ReadReply(reply.substr(0, 47)));
    reply[1] = 0;
    EXPECT_FALSE(NtpClock::ReadReply(reply)) << "a refusal";

    EXPECT_EQ(ToEpoch(HTTPClock::ReadReply(" +1700000000\n").value()), 1'700'000'000);
    // The last number fits in 64 bits and is still refused, so reading it as an integer is not
    // enough.
    for (const char* body : {"", "17 o'clock", "9000000000000000000"}) EXPECT_FALSE(HTTPClock::ReadReply(body)) << body;
}

TEST(StoredTime, ReadsBack) {
    for (const char* text : {"-1.02:03:04.0500000", "00:00:07"})
        EXPECT_EQ(ToDurationText(FromDurationText(text).value()), text);
    constexpr char Moment[] = "2026-12-31T23:59:59.0012345Z";
    EXPECT_EQ(ToRoundTripText(FromRoundTripText(Moment).value()), Moment);
}

TEST(SecureNetworking, BuildsARequest) {
    const SecureNetworking::Query query{{"a b", "x&é"}, {"empty", ""}, {"n", "1"}};
    const auto request = SecureNetworking::CreateRequest({"http://h", "//path/", "me", "", query});
    EXPECT_EQ(request.url, "http://h/path?a%20b=x%26%C3%A9&n=1");
    EXPECT_THAT(request.headers, testing::ElementsAre("Content-Type: application/json; charset=UTF-8"));
}

}  // namespace
}  // namespace services
