/*
 * Keeps a player connected and logged in without any interface. The constructor wires client,
 * request queue and initializer together; Start() connects, each connection runs the initializer's
 * load, and a successful load resumes the queue and raises LoggedIn. A lost connection leads to a
 * new attempt after a pause, unless GiveUp() has ended that until the next Start(). Callbacks
 * capture this object, so the destructor takes the parts down in a fixed order.
 */
#include "metagame/framework/login/headless_player.h"

#include <utility>

#include "analytics/catalogue/analytics_wrapper.h"
#include "analytics/device_info_wrapper.h"
#include "engine/core/frame_loop.h"
#include "metagame/framework/queue/metagame_error_handler.h"
#include "session/client/metagame_client.h"
#include "session/dispatch/thread_dispatcher.h"

namespace metagame {

using analytics::AnalyticsWrapper;

HeadlessPlayer::HeadlessPlayer(const Options& options)
    : reconnectPause_(options.ReconnectPause),
      dispatcher_(std::make_shared<session::ThreadDispatcher>()),
      frames_(dispatcher_->DrainEachFrame(engine::FrameLoop::Current())) {
    session::MetagameClientBuilder builder(std::make_shared<analytics::DeviceInfoWrapper>());
    builder.Config.Host = options.Host;
    builder.Config.Port = options.Port;
    builder.TavrinConfig.CertificateName = options.CertificateFile;
    builder.Dispatcher = dispatcher_;
    client_ = builder.Build();
    queue_ = std::make_unique<MetagameRequestQueue>(*client_, std::make_shared<session::MetagameRequestFactory>(),
                                                    dispatcher_);
    // An outdated program or maintenance can't be cured by reconnecting, so both give up. A resync
    // only cuts the connection and leaves the rest to the handlers below.
    queue_->SetErrorHandler(std::make_shared<MetagameErrorHandler>(
        *queue_, MetagameErrorHandler::Reactions{
                     .ForceUpdate = [this] { GiveUp("OXI-010"); },
                     .Maintenance = [this] { GiveUp("OXI-503"); },
                     .Retry = [](const std::string&) { AnalyticsWrapper::MetagameResyncStatus("Retry"); },
                     .Resync = [this](const std::string&) { Resync(); }}));
    IMetagameFlowControl& flowControl = *this;
    initializer_ = std::make_unique<MetagameInitializer>(*client_, *queue_, safeClock_, flowControl,
                                                         options.Files.value_or(MetagameFiles::OfDevice()));

    session::MetagameClientStatusEventHandler& status = *client_->StatusHandler();
    connection_.push_back(status.OnConnectedEvent.Subscribe([this](session::IMetagameClient&) { OnConnected(); }));
    // A reconnect loads everything again, just like the first connection.
    connection_.push_back(status.OnReconnectedEvent.Subscribe([this](session::IMetagameClient&) { OnConnected(); }));
    const auto lost = [this](session::IMetagameClient&, const session::NetworkError& error) {
        OnConnectionLost(error.Error + " " + error.Description);
    };
    connection_.push_back(status.OnFailedToConnectEvent.Subscribe(lost));
    connection_.push_back(status.OnDisconnectedEvent.Subscribe(lost));
    connection_.push_back(
        status.OnKickedEvent.Subscribe([this](session::IMetagameClient&, const session::NetworkError& reason) {
            // Reconnecting here would throw out the other session, and the two would go on kicking
            // each other.
            if (reason.Error == session::PlayedElsewhere) return GiveUp(reason.Error);
            OnConnectionLost("Kicked");
        }));
}

// Subscriptions go first, so that closing the client can't call back into a half-destroyed object.
// The pause is cancelled for the same reason, as its continuation uses the client.
HeadlessPlayer::~HeadlessPlayer() {
    connection_.clear();
    reconnect_.Cancel();
    initializer_->Dispose();
    queue_->ClearAllRequests();
    client_->ClearCallbacks();
    client_->Destroy();
}

void HeadlessPlayer::Start() {
    givenUp_ = false;
    initializer_->Initialize();
    client_->Connect();
}

// The pending pause is cancelled so that its Reconnect() doesn't compete with the new Connect().
// Old requests and the initializer's state are cleared before Start() sets them up again.
void HeadlessPlayer::Restart() {
    loggedIn_ = false;
    reconnect_.Cancel();
    client_->Disconnect();
    queue_->ClearAllRequests();
    initializer_->Dispose();
    Start();
}

void HeadlessPlayer::Resync() {
    AnalyticsWrapper::MetagameResyncStatus("ForceResync");
    client_->ForceDisconnect();
}

void HeadlessPlayer::OnConnected() {
    const auto load = initializer_->Load();
    load.Then([this, load] {
        // A load that was broken off says nothing about the log-in. An error from the server
        // arrives as the result of a load that succeeded.
        if (!load.Succeeded()) return;
        if (const std::optional<MetagameError>& error = load.Result()) {
            lastError_ = error->ToString();
            if (error->Code == "OXI-010" || error->Code == "OXI-503") return GiveUp(lastError_);
            return client_->ForceDisconnect();
        }
        loggedIn_ = true;
        // Requests flow again before listeners hear of the log-in, and loggedIn_ is already set
        // for them.
        queue_->ResumeRequests();
        LoggedIn.Raise();
    });
}

void HeadlessPlayer::OnConnectionLost(const std::string& reason) {
    loggedIn_ = false;
    // GiveUp() cuts the connection itself; without this test that would start the next attempt.
    if (givenUp_) return;
    // An error from the load is the cause and the disconnect only its consequence, so the earlier
    // text stays.
    if (lastError_.empty()) lastError_ = reason;
    AnalyticsWrapper::MetagameResyncStatus("AutoReconnecting");
    // A fresh source for each pause, since Restart() may have cancelled the last one.
    reconnect_ = engine::CancellationSource();
    const engine::Task<> pause = engine::RealDelay(reconnectPause_, reconnect_.Token());
    pause.Then([this, pause] {
        // A cancelled pause doesn't succeed, so it ends without a reconnect.
        if (pause.Succeeded()) client_->Reconnect();
    });
}

void HeadlessPlayer::GiveUp(const std::string& reason) {
    // Set before the disconnect, whose event may reach OnConnectionLost() and must find it there.
    givenUp_ = true;
    loggedIn_ = false;
    lastError_ = reason;
    client_->ForceDisconnect();
}

}  // namespace metagame
