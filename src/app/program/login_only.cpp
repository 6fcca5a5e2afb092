/*
 * Logs a player in without a screen, by running frames until the log-in and its requests are done,
 * and prints the player and the size of each cache. Without a host it starts a LocalServer first
 * and points the options at it. The caller learns of a failed log-in by an exception.
 */
#include "app/program/login_only.h"

#include <fmt/core.h>

#include <chrono>
#include <optional>
#include <stdexcept>
#include <thread>

#include "analytics/catalogue/analytics_wrapper.h"
#include "app/program/local_server.h"
#include "app/program/reports.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "foundation/localization/localization_manager.h"
#include "metagame/framework/login/headless_player.h"
#include "metagame/framework/metagame_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"

namespace app {
namespace {

constexpr double LongestWait = 30;  // seconds

}  // namespace

void LogInOnly(GameOptions given) {
    engine::SetLogThreshold(engine::LogLevel::Warning);
    // Made before the server, which finds its folder through Device::Current, and therefore
    // destroyed after it.
    engine::Device device(engine::DesktopFolders());
    engine::FrameLoop frames;
    const auto reports = StartReports(given.AnalyticsLog);

    std::optional<LocalServer> server;
    if (given.Host.empty()) {
        // LetOwnerIn comes before the player starts, so that a renewed key is already in place for
        // the log-in.
        server.emplace(false).LetOwnerIn();
        given = server->Serve(given);
    }
    metagame::HeadlessPlayer::Options options{.Host = given.Host, .Port = given.Port};
    // Without a certificate the player's option keeps its default instead of getting an empty
    // path.
    if (!given.CertificateFile.empty()) options.CertificateFile = given.CertificateFile;

    foundation::LocalizationManager::Initialize().Forget();
    metagame::HeadlessPlayer player(options);
    player.Start();
    const double end = frames.Clock().Monotonic() + LongestWait;
    // What the log-in itself doesn't bring, such as the store, is asked for right after it.
    const auto isDone = [&] { return player.HasGivenUp() || (player.IsLoggedIn() && player.Queue().IsIdle()); };
    while (!isDone() && frames.Clock().Monotonic() < end) {
        frames.RunFrame();
        // Leaves the processor to others between frames, since this loop mostly waits for answers.
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // Only a missing log-in is an error. If the 30 seconds run out while requests are still open,
    // the caches are printed as far as they are filled.
    if (!player.IsLoggedIn()) throw std::runtime_error("no log-in: " + player.LastError());

    const metagame::MetagamePlayerCache& cache = player.Provider().PlayerCache();
    analytics::AnalyticsWrapper::InjectDeps(cache);
    analytics::AnalyticsWrapper::InitialCacheLoaded(cache.MainPlayerId(), cache.ServerNumber());
    fmt::print("{} ({}), stage {}\n", cache.Name(), cache.PublicId(), cache.CampaignStageId());
    for (const auto& [name, each] : player.Provider().Caches()) fmt::print("  {:<24}{}\n", name, each->Count());
}

}  // namespace app
