/*
 * Takes a user from authentication through the connection to the rooms, and carries messages both
 * ways. The MQTT client reports through events, which the constructor passes on to the client's
 * own after tidying up the rooms. Incoming messages go through Route, which finds the room by
 * topic, parses and filters the text, and hands it over. Rooms send and leave through the client,
 * so the map of rooms and the subscriptions change together here.
 */
#include "chat/chat_client.h"

#include <nlohmann/json.hpp>
#include <stdexcept>
#include <utility>

#include "engine/core/log.h"

namespace chat {

namespace {

// Also opens the error texts that this class writes for failure callbacks and exceptions, tags
// included.
constexpr char LogHeader[] = "<b><color=orange>[Chat-ChatClient]</color></b>";

}  // namespace

using base::EnumName;
using enum ChatAuthenticationStatus;

ChatClient::ChatClient(ChatClientInfo info, RetrySettings retrySettings,
                       std::shared_ptr<IChatAuthenticator> authenticator,
                       std::shared_ptr<IChatUserCredentialsProvider> chatCredentialsProvider, ChatFilters filters,
                       TimestampFunction timestampFunc)
    : info_(std::move(info)),
      retrySettings_(retrySettings),
      authenticator_(std::move(authenticator)),
      credentialsProvider_(std::move(chatCredentialsProvider)),
      filters_(std::move(filters)),
      now_(std::move(timestampFunc)) {
    // Each MQTT event is logged and then raised again as the client's own. The lambda keeps
    // references to the events, which works because they are members of this object.
    const auto passOn = [this](engine::Event<>& from, engine::Event<>& to, engine::LogLevel level, const char* text) {
        const auto tell = [this, &to, level, text] {
            engine::WriteLog(level, fmt::format("{} {}", LogHeader, text));
            // The status is read when the event comes, so a lost connection that is still being
            // retried keeps its rooms. They go before listeners are told, so a handler that
            // connects anew starts without old ones.
            if (ConnectionStatus() == MqttConnectionStatus::Disconnected) ForgetRooms();
            to.Raise();
        };
        from.Subscribe(tell).Detach();
    };
    using enum engine::LogLevel;
    passOn(mqtt_.OnClientConnected, OnConnectSuccess, Log, "Successfully connected to the MQTT Server");
    passOn(mqtt_.OnClientConnectionFail, OnConnectFailure, Warning, "Failed to connect to the MQTT Server");
    passOn(mqtt_.OnClientConnectionLost, OnConnectionLost, Warning,
           "Lost connection to the MQTT Server. Attempting to reconnect");
    passOn(mqtt_.OnClientReconnected, OnReconnect, Log, "Successfully reconnected to the MQTT Server");
    passOn(mqtt_.OnClientDisconnected, OnDisconnect, Log, "Disconnected from the MQTT Server");
    mqtt_.OnMessageReceived.Subscribe([this](const MqttMessageReceivedArgs& received) { Route(received); }).Detach();
}

// Callers may still share rooms that were made with a reference to this client, so they are told
// that they have been left.
ChatClient::~ChatClient() {
    ForgetRooms();
}

void ChatClient::Authenticate(SuccessCallback onSuccess, FailureCallback onFailure) {
    // Spares the later paths a check. An empty onSuccess is checked where it would be called.
    if (!onFailure) onFailure = [](const std::string&) {};
    if (authenticationStatus_ != NotAuthenticated) {
        return onFailure(
            fmt::format("{} The Chat Client can only Authenticate if it's Disconnected and Unauthenticated. Currently "
                        "it is {} and {}",
                        LogHeader, EnumName(ConnectionStatus()), EnumName(authenticationStatus_)));
    }
    engine::LogInfo("{} Authenticating...", LogHeader);
    authenticationStatus_ = Authenticating;
    // Every attempt gets a source of its own. The callbacks hold its token by value and look at it
    // before they touch a member, so a late answer to an outdated attempt is dropped.
    authentication_ = {};
    const engine::CancellationToken attempt = authentication_.Token();
    credentialsProvider_->RetrieveUserCredentials(info_.GameId, [=, this](const UserCredentials& credentials) {
        if (attempt.IsCancelled()) return;
        const auto accepted = [=, this] {
            if (attempt.IsCancelled()) return;
            engine::LogInfo("{} Successfully authenticated", LogHeader);
            // Status and credentials are set before onSuccess runs, so that the callback may call
            // Connect straight away.
            authenticationStatus_ = Authenticated;
            credentials_ = credentials;
            // Replaces the retriever of an earlier login, which was made with the credentials of
            // that time.
            historyRetriever_.emplace(mqtt_, credentials, info_, retrySettings_, filters_);
            if (onSuccess) onSuccess();
        };
        const auto refused = [=, this](const std::string& error) {
            if (attempt.IsCancelled()) return;
            engine::LogWarning("{} Could not authenticate: {}", LogHeader, error);
            // Reset before onFailure runs, so that the callback may start another attempt.
            authenticationStatus_ = NotAuthenticated;
            onFailure(error);
        };
        authenticator_->AuthenticateClient(credentials, accepted, refused);
    });
}

// Changes the status alone: connection, rooms and stored credentials stay as they are. Connect
// refuses from then on until Authenticate has succeeded again.
void ChatClient::InvalidateAuthentication() {
    if (ConnectionStatus() != MqttConnectionStatus::Disconnected && authenticationStatus_ != Authenticated) return;
    engine::LogInfo("{} Unauthenticated user", LogHeader);
    authenticationStatus_ = NotAuthenticated;
}

// The outcome comes through the events. A call that comes too early or while a connection exists
// also raises OnConnectFailure, so that event does not prove that the client is offline.
void ChatClient::Connect() {
    if (authenticationStatus_ != Authenticated || ConnectionStatus() != MqttConnectionStatus::Disconnected)
        return OnConnectFailure.Raise();
    engine::LogInfo("{} Connecting the Chat Client", LogHeader);
    mqtt_.Start(info_, retrySettings_, credentials_.GetPlayerId(), credentials_.GetPlayerPass());
}

void ChatClient::Disconnect() {
    if (ConnectionStatus() == MqttConnectionStatus::Disconnected) return;
    engine::LogInfo("{} Disconnecting the Chat Client", LogHeader);
    mqtt_.Stop();
    // Does nothing if the event raised by the stop has already emptied the map.
    ForgetRooms();
}

// Asking again for a joined room subscribes no second time and hands out the same ChatRoom. With
// the game "g" and the room "lobby", the topic is "chat/g/room/lobby".
void ChatClient::SubscribeToRoom(const std::string& room,
                                 const std::function<void(std::shared_ptr<ChatRoom>)>& onSuccess,
                                 const FailureCallback& onFailure) {
    if (!IsConnected()) {
        if (!onFailure) return;
        return onFailure(fmt::format("{} The Chat Client can only subscribe if it's Connected. Currently it is {}.",
                                     LogHeader, EnumName(ConnectionStatus())));
    }
    const std::string topic = RoomTopicPrefix(info_.GameId) + room;
    // Has to come before the lookup with [] below, which adds the topic to the map.
    if (!rooms_.contains(topic)) mqtt_.Subscribe(topic);
    if (!onSuccess) return;
    std::shared_ptr<ChatRoom>& joined = rooms_[topic];
    if (!joined)
        joined = std::make_shared<ChatRoom>(*this, credentials_, topic, room, RoomPermission::ReadAndWrite, now_);
    onSuccess(joined);
}

void ChatClient::UnsubscribeFromTopic(const std::string& topic) {
    if (!IsConnected()) {
        return engine::LogWarning("{} The Chat Client can only unsubscribe if it's Connected. Currently it is {}",
                                  LogHeader, EnumName(ConnectionStatus()));
    }
    mqtt_.Unsubscribe(topic);
    // The topic must belong to a joined room, because mapped needs a node that was found. The room
    // is out of the map before it hears of it, and the extracted node keeps it alive during the
    // call.
    rooms_.extract(topic).mapped()->OnLeft();
}

// Throws when not connected, as there is no failure callback. The returned message is the one
// published, with its sender and time. The filters are not applied here but in Route, when a
// message arrives.
ChatMessage ChatClient::SendMessage(const std::string& topic, const std::string& text,
                                    const nlohmann::ordered_json& metadata) {
    if (!IsConnected()) {
        throw std::logic_error(
            fmt::format("{} The Chat Client can only send a message if it's Connected. Currently it is {}", LogHeader,
                        EnumName(ConnectionStatus())));
    }
    ChatMessage message(info_.GameId, credentials_.GetPlayerId(), text, now_());
    message.SetMetadata(metadata);
    mqtt_.Publish(topic, message.ToJson());
    return message;
}

void ChatClient::Route(const MqttMessageReceivedArgs& received) {
    const auto found = rooms_.find(received.topic);
    if (found == rooms_.end()) {
        return engine::LogWarning("{} There is no longer a chat room listening to the topic \"{}\"", LogHeader,
                                  received.topic);
    }
    // Parsed only after a room has been found, so texts for rooms already left cost no parsing.
    std::optional<ChatMessage> message = ChatMessage::Parse(received.messagePayload);
    if (!message)
        return engine::LogWarning("{} Dropped a text that is no message in \"{}\"", LogHeader, received.topic);
    message->FilterMessage(filters_);
    // Whoever hears of it may leave the room.
    const std::shared_ptr<ChatRoom> room = found->second;
    room->OnMessageReceived(*message);
}

void ChatClient::ForgetRooms() {
    // The map is emptied before the first room is told, so a room that reaches back into the
    // client cannot disturb the loop, and a second call finds nothing to do.
    for (const auto& [topic, room] : std::exchange(rooms_, {})) room->OnLeft();
}

}  // namespace chat
