#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/named_enum.h"
#include "chat/chat_client_info.h"
#include "engine/core/cancellation.h"
#include "engine/core/event.h"

namespace chat {

class BrokerConnection;

NAMED_ENUM(MqttConnectionStatus, std::int32_t, Disconnected, Connecting, Reconnecting, Connected)

struct MqttMessageReceivedArgs {
    std::string topic;
    std::string messagePayload;
};

// The device's one connection to the broker: counts its failures, knows its topics, and holds back what is asked of it
// until it is up. For the main thread only.
class MqttClient {
public:
    MqttClient();
    ~MqttClient();

    // While it runs, only the settings are taken.
    void Start(const ChatClientInfo& info, const RetrySettings& retrySettings, const std::string& username,
               const std::string& password);
    // Over when this returns, topics and all. OnClientDisconnected follows, unless it never connected or starts anew.
    void Stop();

    // What is asked while reconnecting waits for the next thing that is asked after it.
    void Subscribe(const std::string& topic);
    void Unsubscribe(const std::string& topic);
    void Publish(const std::string& topic, const std::string& messageJson);

    MqttConnectionStatus ConnectionStatus() const { return status_; }
    const std::vector<std::string>& ActiveTopics() const { return activeTopics_; }

    engine::Event<> OnClientConnected;       // for the first time after a start
    engine::Event<> OnClientConnectionFail;  // one attempt
    engine::Event<> OnClientConnectionLost;  // and it will try again
    engine::Event<> OnClientReconnected;
    engine::Event<> OnClientDisconnected;  // for good
    engine::Event<const MqttMessageReceivedArgs&> OnMessageReceived;

private:
    void Defer(std::function<void()> operation);
    void RunPending();
    void End();
    void OnConnected();
    void OnConnectingFailed(const std::string& reason);
    void OnDisconnected(const std::string& reason);

    MqttConnectionStatus status_ = MqttConnectionStatus::Disconnected;
    std::vector<std::string> activeTopics_;
    RetrySettings retrySettings_;
    int retries_ = 0;
    std::deque<std::function<void()>> pending_;
    engine::CancellationSource run_;  // from one start to the next
    std::unique_ptr<BrokerConnection> connection_;
};

}  // namespace chat
