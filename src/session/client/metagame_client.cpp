/*
 * Keeps one session with the game server over a TavrinClient. Connect and Reconnect differ only in
 * the flag again_, which picks the log text and the event to raise. Both start a run of attempts,
 * and each attempt subscribes to the transport's state changes before it connects. OnNetworkState
 * turns those changes into another attempt or an event on the current status handler. Destroy lets
 * go of the transport for good, and sending, listening and IsConnected check for that.
 */
#include "session/client/metagame_client.h"

#include <google/protobuf/message.h>

#include <utility>

#include "foundation/logging/logger.h"
#include "session/client/device_info_retriever.h"
#include "session/dispatch/thread_dispatcher.h"

namespace session {

MetagameClient::MetagameClient(MetagameConfig config, std::unique_ptr<TavrinClient> client,
                               std::shared_ptr<const IDeviceInfoRetriever> device,
                               std::shared_ptr<foundation::ILogger> logger)
    : config_(std::move(config)),
      client_(std::move(client)),
      device_(std::move(device)),
      logger_(std::move(logger)),
      status_(std::make_shared<MetagameClientStatusEventHandler>()) {}

MetagameClient::~MetagameClient() {
    Destroy();
}

base::OrderedMap<std::string, std::string> MetagameClient::HandshakeOptions() const {
    base::OrderedMap<std::string, std::string> options;
    if (config_.HandshakeParametersFunc) options = config_.HandshakeParametersFunc();
    // Set after the configured entries, so the device's value wins where both have the same key.
    options["fiu"] = device_->FIU();
    options["bundleId"] = device_->BundleId();
    options["deviceType"] = device_->DeviceType();
    options["language"] = device_->Language();
    options["osVersion"] = device_->OSVersion();
    options["region"] = device_->Region();
    options["gameLang"] = device_->GameLanguage();
    return options;
}

void MetagameClient::Connect() {
    Begin(false);
}
void MetagameClient::Reconnect() {
    Begin(true);
}

void MetagameClient::Begin(bool again) {
    again_ = again;
    // The first try counts too: with 2 retries this is 3, Attempt takes it down to 2, 1 and 0, and
    // the failure that finds 0 left is the one reported.
    remainingAttempts_ = config_.ConnectionRetries + 1;
    Attempt();
}

void MetagameClient::Attempt() {
    --remainingAttempts_;
    // From here on, not only when it succeeds: the connection may stand for a moment before its event is delivered.
    ++connection_;
    // Must come before Connect, or a change of state during that call would go unheard.
    networkState_ = client_->NetWorkStateChangedEvent.Subscribe(
        [this](TavrinNetWorkState state, const NetworkError& error) { OnNetworkState(state, error); });
    if (!again_) logger_->LogDebug("Will connect to host: {0}, port: {1}", config_.Host, config_.Port);
    client_->Connect(config_.Host, config_.Port, HandshakeOptions());
}

void MetagameClient::OnNetworkState(TavrinNetWorkState state, const NetworkError& error) {
    logger_->LogDebug(again_ ? "ReconnectNetworkStateChangedEvent: {0}" : "ConnectNetworkStateChangedEvent: {0}",
                      NameOf(state));
    // Held here because a callback may replace status_, through Destroy for instance, while its
    // event is still being raised.
    const auto status = status_;
    if (state == TavrinNetWorkState::Connected) {
        // Counted a second time, so a first attempt that succeeds takes the number from 0 to 2. It
        // tells connections apart but isn't their count.
        ++connection_;
        (again_ ? status->OnReconnectedEvent : status->OnConnectedEvent).Raise(*this);
    } else if (state == TavrinNetWorkState::FailToConnect) {
        networkState_.Reset();
        if (remainingAttempts_ >= 1) return Attempt();
        status->OnFailedToConnectEvent.Raise(*this, error);
    } else if (state == TavrinNetWorkState::Disconnected || state == TavrinNetWorkState::Kicked) {
        // The transport may be on its way to the next connection already; then this is no end.
        const TavrinClientState now = client_->State();
        // In any other state the subscription stays, since the events of the next connection are
        // to arrive through it.
        if (now != TavrinClientState::Inited && now != TavrinClientState::Disconnecting) return;
        // Dropped before the event is raised, so that a callback which reconnects at once keeps
        // its new subscription.
        networkState_.Reset();
        if (state == TavrinNetWorkState::Kicked) return status->OnKickedEvent.Raise(*this, error);
        status->OnDisconnectedEvent.Raise(*this, error);
    }
}

void MetagameClient::Disconnect() {
    logger_->LogDebug("Disconnect");
    // Unsubscribed first, so a disconnection asked for here raises no event; ForceDisconnect keeps
    // the subscription, and its end can still be reported.
    networkState_.Reset();
    if (client_) client_->Disconnect();
}

void MetagameClient::ForceDisconnect() {
    logger_->LogDebug("Force Disconnect");
    if (client_) client_->Disconnect();
}

void MetagameClient::Send(const std::string& route, const google::protobuf::Message& argument,
                          const google::protobuf::Message& answerType, MessageHandler success, ErrorHandler failure,
                          std::uint64_t ticket) {
    auto failed = [failure = std::move(failure)](const TavrinError& error) {
        if (failure) failure({error.Code, error.Msg, error.Metadata});
    };
    // After Destroy the failure is reported at once, before Send returns.
    if (!client_) return failed({"TVR-LIB-INT", "tavrin exited", {}});
    client_->Request(route, argument, answerType, std::move(success), std::move(failed), ticket);
}

void MetagameClient::Listen(const std::string& route, const google::protobuf::Message& pushType,
                            MessageHandler callback) {
    if (client_) client_->OnRoute(route, pushType, std::move(callback));
}

void MetagameClient::Unsubscribe(const std::string& route) {
    if (client_) client_->OffRoute(route);
}

bool MetagameClient::IsConnected() const {
    return client_ && client_->State() == TavrinClientState::Connected;
}

void MetagameClient::ClearCallbacks() {
    status_ = std::make_shared<MetagameClientStatusEventHandler>();
}

// Also run by the destructor; a second call finds client_ empty and disposes of nothing.
void MetagameClient::Destroy() {
    ClearCallbacks();
    networkState_.Reset();
    // Requests that fail now may still look at this client, which has none any more.
    if (const auto client = std::exchange(client_, nullptr)) client->Dispose();
}

MetagameClientBuilder::MetagameClientBuilder(std::shared_ptr<const IDeviceInfoRetriever> retriever)
    : Logger(std::make_shared<foundation::NullLogger>()),
      Retriever(std::move(retriever)),
      Dispatcher(ThreadDispatcher::Default()),
      TavrinBinding(std::make_shared<session::TavrinBinding>()) {}

std::unique_ptr<IMetagameClient> MetagameClientBuilder::Build() const {
    // Clients built by one builder share its binding, and with it this dispatcher.
    TavrinBinding->SetQueueDispatcher(Dispatcher);
    return std::make_unique<MetagameClient>(Config, std::make_unique<TavrinClient>(TavrinConfig, TavrinBinding),
                                            Retriever, Logger);
}

}  // namespace session
