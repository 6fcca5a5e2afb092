#pragma once

#include <functional>
#include <memory>
#include <string>

#include "base/ordered_map.h"
#include "engine/core/event.h"
#include "session/client/imetagame_client.h"
#include "session/transport/tavrin_client.h"

namespace foundation {
class ILogger;
}

namespace session {

class IDeviceInfoRetriever;
class ThreadDispatcher;

// Where the game server is.
struct MetagameConfig {
    std::string Host = "localhost";
    int Port = 3250;
    // Further entries for the handshake, asked for anew at every attempt to connect.
    std::function<base::OrderedMap<std::string, std::string>()> HandshakeParametersFunc;
    // Further attempts after a failed one, without a pause.
    int ConnectionRetries = 0;
};

// The game's session with its server. It reports how the connection fares and never reconnects on its own.
class MetagameClient final : public IMetagameClient {
public:
    MetagameClient(MetagameConfig config, std::unique_ptr<TavrinClient> client,
                   std::shared_ptr<const IDeviceInfoRetriever> device, std::shared_ptr<foundation::ILogger> logger);
    ~MetagameClient() override;

    const std::shared_ptr<MetagameClientStatusEventHandler>& StatusHandler() const override { return status_; }
    void SetStatusHandler(std::shared_ptr<MetagameClientStatusEventHandler> handler) override {
        status_ = std::move(handler);
    }
    using IMetagameClient::Unsubscribe;
    void Unsubscribe(const std::string& route) override;
    bool IsConnected() const override;
    int ConnectionNumber() const override { return connection_; }
    void Connect() override;
    void Reconnect() override;
    void Disconnect() override;
    void ForceDisconnect() override;
    void ClearCallbacks() override;
    void Destroy() override;
    void Send(const std::string& route, const google::protobuf::Message& argument,
              const google::protobuf::Message& answerType, MessageHandler success, ErrorHandler failure,
              std::uint64_t ticket) override;
    void Listen(const std::string& route, const google::protobuf::Message& pushType, MessageHandler callback) override;

private:
    void Begin(bool again);
    void Attempt();
    void OnNetworkState(TavrinNetWorkState state, const NetworkError& error);
    base::OrderedMap<std::string, std::string> HandshakeOptions() const;

    const MetagameConfig config_;
    std::unique_ptr<TavrinClient> client_;
    std::shared_ptr<const IDeviceInfoRetriever> device_;
    std::shared_ptr<foundation::ILogger> logger_;
    std::shared_ptr<MetagameClientStatusEventHandler> status_;
    engine::Subscription networkState_;
    bool again_ = false;  // whether the present run of attempts is a reconnection
    int remainingAttempts_ = 0;
    int connection_ = 0;
};

// Puts a session client together.
struct MetagameClientBuilder {
    explicit MetagameClientBuilder(std::shared_ptr<const IDeviceInfoRetriever> retriever);

    std::unique_ptr<IMetagameClient> Build() const;

    MetagameConfig Config;
    session::TavrinConfig TavrinConfig;
    std::shared_ptr<foundation::ILogger> Logger;
    std::shared_ptr<const IDeviceInfoRetriever> Retriever;
    // Through which everything from the network reaches the main thread.
    std::shared_ptr<ThreadDispatcher> Dispatcher;
    std::shared_ptr<ITavrinBinding> TavrinBinding;
};

}  // namespace session
