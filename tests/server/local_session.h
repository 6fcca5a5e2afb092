#pragma once

#include <gtest/gtest.h>
#include <stdlib.h>

#include <chrono>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <thread>

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "server/game_server.h"
#include "session/client/device_info_retriever.h"
#include "session/client/metagame_client.h"
#include "session/dispatch/thread_dispatcher.h"

namespace testing {

// In memory where the system has a place for that: the server waits for the disk before each answer.
class TemporaryFolder {
public:
    TemporaryFolder() {
        const bool memory = std::filesystem::exists("/dev/shm");
        std::string name =
            (memory ? "/dev/shm" : std::filesystem::temp_directory_path().string()) + "/hero-club-XXXXXX";
        path_ = mkdtemp(name.data());
    }
    ~TemporaryFolder() { std::filesystem::remove_all(path_); }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
    const std::string& Path() const { return path_; }

private:
    std::string path_;
};

class TestDevice final : public session::IDeviceInfoRetriever {
public:
    std::string FIU() const override { return "fiu"; }
    std::string BundleId() const override { return "com.heroclub.test"; }
    std::string DeviceType() const override { return "test"; }
    std::string OSVersion() const override { return "1.0"; }
    std::string Region() const override { return "US"; }
    std::string Language() const override { return "en"; }
    std::string AdId() const override { return ""; }
    std::string GameLanguage() const override { return "en"; }
};

// A game server with the game's real content, in this process, and clients for it. What comes from the network is
// delivered while Wait() or Until() runs, and only then.
class LocalSession {
public:
    explicit LocalSession(server::ServerOptions options = {}) {
        engine::SetLogThreshold(engine::LogLevel::Exception);
        if (options.ContentFolder.empty()) options.ContentFolder = HC_SOURCE_DIR "/content";
        if (options.DataFolder.empty()) options.DataFolder = folder_.Path();
        server_ = std::make_unique<server::GameServer>(std::move(options));
    }

    server::GameServer& Server() { return *server_; }
    const std::shared_ptr<session::ThreadDispatcher>& Dispatcher() const { return dispatcher_; }

    session::MetagameClientBuilder Builder() {
        session::MetagameClientBuilder builder(std::make_shared<TestDevice>());
        builder.Config.Host = "127.0.0.1";
        builder.Config.Port = server_->Port();
        builder.TavrinConfig.CertificateName = server_->CertificateFile();
        builder.TavrinConfig.ConnectionTimeout = 20;  // other tests may keep the machine busy
        builder.Dispatcher = dispatcher_;
        return builder;
    }

    // Whether the condition came true before the test ran out of patience.
    bool Until(const std::function<bool()>& condition) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!condition()) {
            if (std::chrono::steady_clock::now() > end) return false;
            dispatcher_->Drain();
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
        return true;
    }

    template <class T>
    T Wait(const engine::Task<T>& task) {
        if (!Until([&] { return task.IsDone(); })) throw std::runtime_error("The server does not answer");
        return task.Result();
    }

private:
    engine::TemporaryDevice device_;  // the player's own stays as it is
    TemporaryFolder folder_;
    std::shared_ptr<session::ThreadDispatcher> dispatcher_ = std::make_shared<session::ThreadDispatcher>();
    std::unique_ptr<server::GameServer> server_;
};

}  // namespace testing
