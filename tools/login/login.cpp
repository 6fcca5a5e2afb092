/*
 * Reads options in pairs, settles on a server, then turns the frame loop by hand until the player
 * is in, has given up or the time is over. The player's work goes on while frames run, so nothing
 * may block between Start and the end of that loop. The exit code is 0 after a log-in, 1 without
 * one and 2 for options it can't read.
 */
#include <fmt/core.h>

#include <chrono>
#include <iostream>
#include <map>
#include <memory>
#include <string>
#include <thread>

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "foundation/localization/localization_manager.h"
#include "metagame/framework/login/headless_player.h"
#include "metagame/framework/metagame_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "server/game_server.h"

// login: logs this device's player in without a screen, and tells what the log-in brought. Without a server to go to it
// starts one of its own.

namespace {

constexpr char Usage[] =
    "Usage: login [--host HOST --certificate FILE [--port NUMBER]] [--content FOLDER] [--seconds LIMIT]\n";

void Describe(metagame::MetagameProvider& provider) {
    const metagame::MetagamePlayerCache& player = provider.PlayerCache();
    fmt::print("{} ({}), stage {}\n", player.Name(), player.PublicId(), player.CampaignStageId());
    for (const auto& [name, cache] : provider.Caches()) {
        // Empty caches are left out, so the list shows just what holds something.
        if (cache->Count() > 0) fmt::print("  {:<24}{}\n", name, cache->Count());
    }
}

}  // namespace

int main(int count, char** words) {
    // Also the list of known options: a word that is no key here brings up the usage.
    std::map<std::string, std::string> given = {
        {"--host", ""}, {"--port", "3250"}, {"--certificate", ""}, {"--content", HC_CONTENT}, {"--seconds", "30"}};
    for (int i = 1; i < count; i += 2) {
        // In "--port 4000 --seconds" the last word is known but has no value after it: i is 3,
        // count is 4, and the usage is printed.
        if (!given.contains(words[i]) || i + 1 == count) {
            std::cerr << Usage;
            return 2;
        }
        given[words[i]] = words[i + 1];
    }
    engine::SetLogThreshold(engine::LogLevel::Warning);
    engine::Device device(engine::DesktopFolders());
    engine::FrameLoop frames;

    metagame::HeadlessPlayer::Options options{.Host = given["--host"], .Port = std::stoi(given["--port"])};
    if (!given["--certificate"].empty()) options.CertificateFile = given["--certificate"];
    // Declared before the player, so that it is destroyed after it and outlives its connection.
    std::unique_ptr<server::GameServer> server;
    if (options.Host.empty()) {
        server = std::make_unique<server::GameServer>(server::ServerOptions{
            .ContentFolder = given["--content"], .DataFolder = device.Folders().persistent + "/server"});
        options.Host = "127.0.0.1";
        // Replaces any --port that was given: without a host, the port is the one the own server
        // reports.
        options.Port = server->Port();
        options.CertificateFile = server->CertificateFile();
    }

    foundation::LocalizationManager::Initialize().Forget();
    metagame::HeadlessPlayer player(options);
    player.Start();
    const double end = frames.Clock().Monotonic() + std::stod(given["--seconds"]);
    while (!player.IsLoggedIn() && !player.HasGivenUp() && frames.Clock().Monotonic() < end) {
        frames.RunFrame();
        // Keeps the waiting from taking up a whole processor core.
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    if (!player.IsLoggedIn()) {
        std::cerr << "No log-in: " << player.LastError() << "\n";
        return 1;
    }
    Describe(player.Provider());
}
