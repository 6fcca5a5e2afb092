/*
 * Declares the client that joins login, connection and rooms into one object. Two states are kept
 * apart: the login status is stored here, while the connection status is always asked of the MQTT
 * client. Methods check one or both before they act, and results come through callbacks for login
 * and rooms and through events for the connection.
 */
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/named_enum.h"
#include "chat/chat_room.h"
#include "chat/contracts.h"
#include "chat/mqtt/mqtt_client.h"

namespace chat {

// Authenticate moves from the first to the second; the answer leads on to the third or back to the
// first.
NAMED_ENUM(ChatAuthenticationStatus, std::int32_t, NotAuthenticated, Authenticating, Authenticated)

// A user's chat, made by ChatBuilder: Authenticate, then Connect, then SubscribeToRoom. Rooms outlast a reconnection,
// but not the connection's end. For the main thread only; no callback comes after its own end.
class ChatClient {
public:
    ChatClient(ChatClientInfo info, RetrySettings retrySettings, std::shared_ptr<IChatAuthenticator> authenticator,
               std::shared_ptr<IChatUserCredentialsProvider> chatCredentialsProvider, ChatFilters filters,
               TimestampFunction timestampFunc);
    ~ChatClient();

    ChatAuthenticationStatus AuthenticationStatus() const { return authenticationStatus_; }
    MqttConnectionStatus ConnectionStatus() const { return mqtt_.ConnectionStatus(); }

    void Authenticate(SuccessCallback onSuccess, FailureCallback onFailure);
    void InvalidateAuthentication();
    void Connect();
    void Disconnect();
    // Calls back before it returns.
    void SubscribeToRoom(const std::string& room, const std::function<void(std::shared_ptr<ChatRoom>)>& onSuccess,
                         const FailureCallback& onFailure);

    // The events are declared before mqtt_, whose handlers raise them, and so are destroyed after
    // it.
    engine::Event<> OnConnectSuccess;
    engine::Event<> OnConnectFailure;
    engine::Event<> OnConnectionLost;
    engine::Event<> OnReconnect;
    engine::Event<> OnDisconnect;

private:
    // Rooms send and leave through the private methods below.
    friend class ChatRoom;

    ChatMessage SendMessage(const std::string& topic, const std::string& text, const nlohmann::ordered_json& metadata);
    // Takes the full topic, not the room's name as SubscribeToRoom does.
    void UnsubscribeFromTopic(const std::string& topic);
    void Route(const MqttMessageReceivedArgs& received);
    void ForgetRooms();
    bool IsConnected() const { return ConnectionStatus() == MqttConnectionStatus::Connected; }

    ChatClientInfo info_;
    RetrySettings retrySettings_;
    std::shared_ptr<IChatAuthenticator> authenticator_;
    std::shared_ptr<IChatUserCredentialsProvider> credentialsProvider_;
    ChatFilters filters_;
    TimestampFunction now_;

    ChatAuthenticationStatus authenticationStatus_ = ChatAuthenticationStatus::NotAuthenticated;
    engine::CancellationSource authentication_;  // the latest
    // Set once the service has accepted them; Connect, rooms and messages use them from then on.
    UserCredentials credentials_;
    // Stands before historyRetriever_, which is made with it, so that it is destroyed later.
    MqttClient mqtt_;
    std::optional<MqttHistoryRetriever> historyRetriever_;
    std::map<std::string, std::shared_ptr<ChatRoom>> rooms_;  // by topic
};

}  // namespace chat
