#pragma once

#include <atomic>
#include <chrono>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <thread>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/core/in_flight.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "foundation/localization/localization_manager.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/login/headless_player.h"
#include "metagame/framework/metagame_provider.h"
#include "server/game_server.h"

namespace testing {

// A real game server and its players in this process, on a device of their own:
//
//     testing::LocalGame game;
//     auto player = game.LogIn();
//     player->Provider().HeroClient()…;
//     game.Until([&] { return …; });      // runs frames
//     game.Advance(3600);                 // an hour passes, for the server too
//
// Frames wait for what is in flight and the clock goes by frames, so a busy machine changes nothing in the game.
class LocalGame {
public:
    explicit LocalGame(server::ServerOptions options = {}) {
        engine::SetLogThreshold(engine::LogLevel::Exception);
        if (options.ContentFolder.empty()) options.ContentFolder = HC_SOURCE_DIR "/content";
        if (options.DataFolder.empty()) options.DataFolder = device_->Folders().persistent + "/server";
        options.Seed = 1;
        options.UtcMilliseconds = [this] { return utc_.load(); };
        const std::string host = options.Address;
        server_ = std::make_unique<server::GameServer>(std::move(options));
        address_ = {server_->Port(), server_->CertificateFile(), [](std::int64_t) {}, host};
        foundation::LocalizationManager::Reset();
        Wait(foundation::LocalizationManager::Initialize());
    }

    // A server in another process.
    struct Address {
        int Port = 0;
        std::string CertificateFile;
        std::function<void(std::int64_t utcMilliseconds)> SetClock;
        std::string Host = "127.0.0.1";
    };
    // Players who come from now on play there; Server() is not theirs.
    void MoveTo(Address address) {
        address_ = std::move(address);
        address_.SetClock(utc_);
    }

    // Players of different names have accounts of their own; the same name comes back to the same account. End
    // the earlier player of that name first, or it is thrown out.
    std::unique_ptr<metagame::HeadlessPlayer> NewPlayer(const std::string& name = "player") {
        const std::string folder = device_->Folders().persistent + "/" + name;
        metagame::HeadlessPlayer::Options options;
        options.Host = address_.Host;
        options.Port = address_.Port;
        options.CertificateFile = address_.CertificateFile;
        options.Files = metagame::MetagameFiles{folder + ".account", folder + ".key", folder + ".configurations"};
        options.ReconnectPause = 0.001;
        return std::make_unique<metagame::HeadlessPlayer>(options);
    }
    std::unique_ptr<metagame::HeadlessPlayer> LogIn(const std::string& name = "player") {
        auto player = NewPlayer(name);
        player->Start();
        if (!Until([&] { return player->IsLoggedIn(); })) throw std::runtime_error("No log-in: " + player->LastError());
        return player;
    }

    // Runs frames until the condition holds. False when it doesn't within a minute.
    bool Until(const std::function<bool()>& condition) {
        const double end = real_.Monotonic() + Patience;
        while (!condition()) {
            if (real_.Monotonic() > end) return false;
            Advance(FrameSeconds);
            std::this_thread::sleep_for(std::chrono::microseconds(50));
        }
        return true;
    }
    template <class T>
    T Wait(const engine::Task<T>& task) {
        if (!Until([&] { return task.IsDone(); })) throw std::runtime_error("Nothing comes");
        return task.Result();
    }

    // Runs frames until the player waits for nothing that was asked of the server.
    bool Settle(metagame::HeadlessPlayer& player, const std::function<bool()>& isBusy = {}) {
        int calmFrames = 0;
        return Until([&] {
            const metagame::MetagameProvider& provider = player.Provider();
            const bool isCalm = player.IsLoggedIn() && player.IsUpToDate() && player.Queue().IsIdle() &&
                                !provider.StoreCache().IsLoading() && !provider.SeasonsCache().IsRefreshing() &&
                                !(isBusy && isBusy());
            calmFrames = isCalm ? calmFrames + 1 : 0;
            return calmFrames > 5;  // one answer may lead to the next request
        });
    }

    void Advance(double seconds) {
        WaitForOtherThreads();
        clock_.Advance(seconds);
        const std::int64_t now = clock_.UtcMicroseconds() / 1000;
        if (utc_.exchange(now) != now) address_.SetClock(now);
        frames_.RunFrame();
    }

    // Has served what was asked of it so far; what it pushes comes with the next frame.
    server::GameServer& Server() {
        WaitForOtherThreads();
        engine::ExpectNews();
        return *server_;
    }
    engine::Device& Device() { return *device_; }

private:
    static constexpr double FrameSeconds = 0.001;
    static constexpr double Patience = 60;  // real seconds

    static void WaitForOtherThreads() {
        if (!engine::WaitForWorkers(Patience) || !engine::WaitForFlights(Patience))
            throw std::runtime_error("What is in flight does not arrive");
    }

    engine::TemporaryDevice device_;
    engine::SystemClock real_;
    engine::HandClock clock_;
    std::atomic<std::int64_t> utc_ = clock_.UtcMicroseconds() / 1000;
    engine::FrameLoop frames_{&clock_};
    std::unique_ptr<server::GameServer> server_;
    Address address_;
};

}  // namespace testing
