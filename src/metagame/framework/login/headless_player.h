#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/cancellation.h"
#include "engine/core/event.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/login/metagame_initializer.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/queue/metagame_request_queue.h"

namespace session {
class ThreadDispatcher;
}

namespace metagame {

// A player without a screen, for tools, bots and tests: connects, logs in, and does both again whenever the connection
// is lost or client and server disagree. Whoever makes one runs the frames (engine::FrameLoop).
class HeadlessPlayer final : private IMetagameFlowControl {
public:
    struct Options {
        std::string Host = "127.0.0.1";
        int Port = 3250;
        std::optional<std::string> CertificateFile = {};  // what the server is known by; without one there is no TLS
        std::optional<MetagameFiles> Files = {};          // where the device keeps them unless given
        double ReconnectPause = 1;                        // seconds
    };

    explicit HeadlessPlayer(const Options& options);
    ~HeadlessPlayer() override;

    // Connects; the rest follows by itself.
    void Start();
    // As if the player had left the game and begun anew, without ending the program.
    void Restart();

    // Whether the player is logged in on the present connection.
    bool IsLoggedIn() const { return loggedIn_; }
    // Whether everything that was done before and during the log-in shows.
    bool IsUpToDate() const { return initializer_->IsUpToDate(); }
    // Why the last log-in or connection failed.
    const std::string& LastError() const { return lastError_; }
    // The server wants no further attempt: an update is due, it is being looked after, or the player is logged in from
    // somewhere else.
    bool HasGivenUp() const { return givenUp_; }

    MetagameProvider& Provider() { return initializer_->Provider(); }
    MetagameRequestQueue& Queue() { return *queue_; }
    session::IMetagameClient& Session() { return *client_; }
    // Raised after every log-in.
    engine::Event<> LoggedIn;

private:
    void Resync() override;
    void OnConnected();
    void OnConnectionLost(const std::string& reason);
    void GiveUp(const std::string& reason);

    const double reconnectPause_;
    foundation::SafeClock safeClock_;
    std::shared_ptr<session::ThreadDispatcher> dispatcher_;
    engine::Subscription frames_;
    std::unique_ptr<session::IMetagameClient> client_;
    std::unique_ptr<MetagameRequestQueue> queue_;
    std::unique_ptr<MetagameInitializer> initializer_;
    std::vector<engine::Subscription> connection_;
    engine::CancellationSource reconnect_;
    bool loggedIn_ = false;
    bool givenUp_ = false;
    std::string lastError_;
};

}  // namespace metagame
