/*
 * Steers one BrokerConnection and tells the game how it fares. Start leads to Connecting and the
 * first success to Connected; a loss leads to Reconnecting, and Stop or too many failures to
 * Disconnected. The connection tries again by itself, so this code only counts the failures and
 * destroys it when they exceed the limit. Subscribe, Unsubscribe and Publish go through one queue,
 * which keeps their order and is run only while connected.
 */
#include "chat/mqtt/mqtt_client.h"

#include <algorithm>
#include <utility>

#include "base/parse_number.h"
#include "chat/mqtt/broker_connection.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/device/guid.h"

namespace chat {

namespace {

constexpr char LogHeader[] = "<b><color=orange>[Chat-MqttClient]</color></b>";

}  // namespace

using enum MqttConnectionStatus;

MqttClient::MqttClient() = default;
MqttClient::~MqttClient() = default;

void MqttClient::Start(const ChatClientInfo& info, const RetrySettings& retrySettings, const std::string& username,
                       const std::string& password) {
    // Comes before the return, so that a running client takes the new limits. The delay is the
    // exception: the connection got its own copy when it was made.
    retrySettings_ = retrySettings;
    if (connection_) return;
    // Replaces the run, so that a notice still waiting from an earlier Stop is not raised into the
    // new one.
    run_ = {};
    retries_ = 0;
    connection_ = std::make_unique<BrokerConnection>(
        BrokerConnection::Options{info.BrokerEndpoint, info.BrokerPort, info.CertificateFile,
                                  "sdk-" + engine::RandomGuid(), username, password,
                                  retrySettings.retryDelayMilliseconds},
        BrokerConnection::Listener{
            .Connected = [this] { OnConnected(); },
            .ConnectingFailed = [this](const std::string& reason) { OnConnectingFailed(reason); },
            .Disconnected = [this](const std::string& reason) { OnDisconnected(reason); },
            .MessageReceived =
                [this](const std::string& topic, const std::string& payload) {
                    engine::LogInfo("{} Received new message from topic {}[QoS:0]", LogHeader, topic);
                    OnMessageReceived.Raise({topic, payload});
                },
        });
    status_ = Connecting;
    engine::LogInfo("{} Starting Client targeting {}:{}", LogHeader, info.BrokerEndpoint, info.BrokerPort);
}

void MqttClient::Stop() {
    // Read before End, which resets the status.
    const bool hadConnected = status_ == Connected || status_ == Reconnecting;
    End();
    if (!hadConnected) return;
    // Posted, so that no listener is called from within Stop.
    engine::FrameLoop::Current().Post([this, run = run_.Token()] {
        if (run.IsCancelled()) return;
        engine::LogInfo("{} Disconnected with reason: {}", LogHeader, "NormalDisconnection");
        OnClientDisconnected.Raise();
    });
}

// Destroying the connection waits for its thread and silences its listener. The queue goes too, as
// its operations use connection_ without a check.
void MqttClient::End() {
    engine::LogInfo("{} Stopping MQTT Client", LogHeader);
    connection_.reset();
    status_ = Disconnected;
    activeTopics_.clear();
    pending_.clear();
}

void MqttClient::Subscribe(const std::string& topic) {
    Defer([this, topic] {
        // Checked when the operation runs, not when it is asked for, so that a queued Subscribe,
        // Unsubscribe and Subscribe of one topic work out in order.
        if (std::ranges::count(activeTopics_, topic) > 0) {
            return engine::LogError("{} The Client is already subscribed to the topic \"{}\"", LogHeader, topic);
        }
        connection_->Subscribe(topic);
        engine::LogInfo("{} Subscribing to the topic \"{}\"", LogHeader, topic);
        activeTopics_.push_back(topic);
    });
}

void MqttClient::Unsubscribe(const std::string& topic) {
    Defer([this, topic] {
        if (std::erase(activeTopics_, topic) == 0) {
            return engine::LogError("{} The Client is not subscribed to the topic \"{}\"", LogHeader, topic);
        }
        connection_->Unsubscribe(topic);
        engine::LogInfo("{} Unsubscribing from the topic \"{}\"", LogHeader, topic);
    });
}

void MqttClient::Publish(const std::string& topic, const std::string& messageJson) {
    if (base::TrimBlanks(messageJson).empty()) {
        return engine::LogWarning("{} Cannot publish an empty message", LogHeader);
    }
    // Logs travel with crash reports, so what players write stays out of them.
    engine::LogInfo("{} Publishing a message to \"{}\"", LogHeader, topic);
    Defer([this, topic, messageJson] { connection_->Publish(topic, messageJson); });
}

void MqttClient::Defer(std::function<void()> operation) {
    pending_.push_back(std::move(operation));
    if (status_ == Connected) RunPending();
}

void MqttClient::RunPending() {
    // Takes the queue away before running it, so that an operation added meanwhile would not
    // disturb the loop.
    for (const auto& operation : std::exchange(pending_, {})) operation();
}

void MqttClient::OnConnected() {
    // Only failures in a row count towards the limit.
    retries_ = 0;
    if (std::exchange(status_, Connected) == Connecting) {
        engine::LogInfo("{} Connected with result: {}", LogHeader, "Success");
        // What was held back goes out before the listeners are told and can ask for more.
        RunPending();
        return OnClientConnected.Raise();
    }
    engine::LogInfo("{} Reconnected with result: {}", LogHeader, "Success");
    // The broker has forgotten them.
    for (const std::string& topic : activeTopics_) connection_->Subscribe(topic);
    OnClientReconnected.Raise();
}

void MqttClient::OnConnectingFailed(const std::string& reason) {
    // OnDisconnected came just before and has already counted this failure.
    if (status_ == Reconnecting) return;
    if (retrySettings_.retryAlways) {
        engine::LogError("{} Connection failed with exception:\n{}", LogHeader, reason);
    } else if (++retries_ > retrySettings_.maxRetries) {
        Stop();
    } else {
        engine::LogWarning("{} Connection failed with exception. Retrying [{}/{}]. Exception:\n{}", LogHeader, retries_,
                           retrySettings_.maxRetries, reason);
    }
    OnClientConnectionFail.Raise();
}

void MqttClient::OnDisconnected(const std::string& reason) {
    // A first attempt that failed also arrives here; it is left to OnConnectingFailed, which
    // follows and counts it.
    if (status_ == Connecting) return engine::LogWarning("{} Lost connection with reason: {}", LogHeader, reason);
    if (retrySettings_.retryAlways) {
        engine::LogWarning("{} Lost connection with reason: {}. Reconnecting.", LogHeader, reason);
    } else if (++retries_ <= retrySettings_.maxRetries) {
        engine::LogWarning("{} Lost connection with reason: {}. Retrying [{}/{}]", LogHeader, reason, retries_,
                           retrySettings_.maxRetries);
    } else {
        // Used in place of Stop, since the event can be raised right here. The ConnectingFailed
        // that may be waiting no longer arrives, as the connection is gone.
        End();
        engine::LogInfo("{} Disconnected with reason: {}", LogHeader, reason);
        return OnClientDisconnected.Raise();
    }
    status_ = Reconnecting;
    OnClientConnectionLost.Raise();
}

}  // namespace chat
