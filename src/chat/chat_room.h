#pragma once

#include <cstdint>
#include <functional>
#include <set>
#include <string>

#include "chat/chat_client_info.h"
#include "chat/chat_message.h"
#include "chat/web/mqtt_history_retriever.h"
#include "engine/core/cancellation.h"
#include "engine/core/event.h"

namespace chat {

class ChatClient;

enum class RoomPermission : std::uint8_t { None, Read, Write, ReadAndWrite };

// A room that the client has joined. It holds no messages, only which of them are unread; when the user last read it is
// stored on the device. Once left, by will or with the connection, it hears and says nothing more.
class ChatRoom {
public:
    ChatRoom(ChatClient& client, const UserCredentials& user, std::string topic, std::string name,
             RoomPermission permission, TimestampFunction now);

    RoomPermission Permission() const { return permission_; }
    const std::string& Topic() const { return topic_; }
    const std::string& Name() const { return name_; }

    // None while the room is being read.
    int UnreadCount() const { return reading_ ? 0 : static_cast<int>(unread_.size()); }
    void SetReading(bool reading);
    void MarkAsRead();
    bool IsUnread(const std::string& messageId) const { return !reading_ && unread_.contains(messageId); }

    // The broker hands it back like any other. Throws std::logic_error without a connection or the permission.
    ChatMessage SendMessage(const std::string& message, const nlohmann::ordered_json& metadata);
    // An empty history calls nobody.
    void GetMessageHistory(int historySize, HistoryCallback onSuccess, FailureCallback onFailure);
    void UnsubscribeClient();

    engine::Event<const ChatMessage&> OnReceiveMessage;
    engine::Event<int> OnUnreadCountUpdate;

private:
    friend class ChatClient;

    void OnMessageReceived(const ChatMessage& message);
    void OnLeft();
    void Count(const ChatMessage& message);
    void TellUnreadCount();
    void KeepLastRead(std::int64_t time);

    ChatClient* client_;  // null once left
    engine::CancellationSource joined_;
    std::string topic_;
    std::string name_;
    RoomPermission permission_;
    TimestampFunction now_;
    std::string lastReadKey_;
    std::int64_t lastRead_;
    std::set<std::string> unread_;
    bool reading_ = false;
};

}  // namespace chat
