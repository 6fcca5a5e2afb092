/*
 * Runs the game on a headless host against a local server and checks what it sets up around
 * itself: frame rate, quality level, analytics and the stored remote configuration. The name of
 * the graphics device decides the first two and is looked at again on a restart, so the test
 * changes it between two starts.
 */
#include <gmock/gmock.h>

#include "app/game.h"
#include "engine/core/quality.h"
#include "engine/device/files.h"
#include "engine/driver/host.h"
#include "engine/run_frames.h"
#include "server/game_server.h"
#include "services/network/app_date_time.h"
#include "services/telemetry/vesko.h"

namespace {

TEST(DeviceServices, RunWithTheGame) {
    engine::Host host({.headless = true, .graphics = false});
    const std::string folder = host.Device().Folders().persistent;
    const server::GameServer server({.ContentFolder = HC_SOURCE_DIR "/content", .DataFolder = folder + "/server"});
    // The name of a software renderer stands for a weak device: 30 frames a second and the lowest
    // quality.
    host.Device().Info().graphicsDevice = "llvmpipe";
    app::Game game(host, {.Port = server.Port(),
                          .CertificateFile = server.CertificateFile(),
                          .WebAddress = "http://127.0.0.1:" + std::to_string(server.WebPort()),
                          .AnalyticsLog = folder + "/reports"});
    const auto reachHub = [&] {
        const auto isReached = [&] { return game.HasStarted() && services::AppDateTime::Validated(); };
        testing::RunFramesUntil(host, isReached);
        // Asked again after the frames, so that a wait that ended in vain fails the test.
        return isReached();
    };
    ASSERT_TRUE(reachHub());
    EXPECT_EQ(host.Loop().TargetFrameRate(), 30);
    EXPECT_EQ(engine::QualityLevel(), 0);

    // A graphics card overrides the tier that was stored.
    host.Device().Info().graphicsDevice = "A card";
    game.Restart();
    ASSERT_TRUE(reachHub());
    EXPECT_EQ(host.Loop().TargetFrameRate(), 60);
    EXPECT_EQ(engine::QualityLevel(), engine::BestQuality);

    // Frames have to pass in the hub first, because the report looked for is about its frame rate.
    for (int i = 0; i < 20; ++i) host.RunFrame();
    services::SendVeskoBenchmark();
    EXPECT_THAT(engine::ReadFile(folder + "/reports").value(), testing::HasSubstr("MainHubView_FrameRateLogger_Med"));
    EXPECT_THAT(host.Device().Settings().Text("RemoteConfig.CacheData"), testing::HasSubstr("QelABTests"));
}

}  // namespace
