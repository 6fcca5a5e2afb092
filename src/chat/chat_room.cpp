/*
 * Tracks which messages of one topic the user has not read and hands new ones to the game. Live
 * messages and fetched history go through the same Count, which compares their time with lastRead_
 * and keeps their ids in a set, so a message that comes both ways counts once. The time of the
 * last reading goes to the device's settings whenever it changes.
 */
#include "chat/chat_room.h"

#include <charconv>
#include <stdexcept>
#include <utility>

#include "chat/chat_client.h"
#include "engine/device/device.h"

namespace chat {

namespace {

// A text that is no number leaves 0, since from_chars writes nothing when it fails. The
// constructor takes 0 for never stored.
std::int64_t StoredTime(const std::string& key) {
    const std::string text = engine::Device::Current().Settings().Text(key);
    std::int64_t time = 0;
    std::from_chars(text.data(), text.data() + text.size(), time);
    return time;
}

}  // namespace

// The key is built from topic_, as the parameter has been moved from by then. This relies on
// topic_, lastReadKey_ and lastRead_ being declared in that order.
ChatRoom::ChatRoom(ChatClient& client, const UserCredentials& user, std::string topic, std::string name,
                   RoomPermission permission, TimestampFunction now)
    : client_(&client),
      topic_(std::move(topic)),
      name_(std::move(name)),
      permission_(permission),
      now_(std::move(now)),
      lastReadKey_(user.GetPlayerId() + ":" + topic_ + "?last-read"),
      lastRead_(StoredTime(lastReadKey_)) {
    // Once all users of a device shared it, also those of other servers, who had read other messages.
    if (lastRead_ == 0) lastRead_ = StoredTime(user.gameId + ":" + topic_ + "?last-read");
    // By a clock that ran ahead: nothing would be unread until then.
    if (lastRead_ > now_()) KeepLastRead(now_());
}

// While the room is read, ids still pile up in unread_ but are reported as none; the end of
// reading clears them. The flag is set first, or TellUnreadCount would stay silent.
void ChatRoom::SetReading(bool reading) {
    reading_ = reading;
    if (!reading) MarkAsRead();
}

void ChatRoom::MarkAsRead() {
    unread_.clear();
    const std::int64_t now = now_();
    // The stored time only moves forward here, and a second call within the same second saves
    // nothing.
    if (now > lastRead_) KeepLastRead(now);
    TellUnreadCount();
}

void ChatRoom::KeepLastRead(std::int64_t time) {
    lastRead_ = time;
    engine::Settings& settings = engine::Device::Current().Settings();
    settings.SetText(lastReadKey_, std::to_string(time));
    settings.Save();
}

ChatMessage ChatRoom::SendMessage(const std::string& message, const nlohmann::ordered_json& metadata) {
    if (!client_ || (permission_ != RoomPermission::Write && permission_ != RoomPermission::ReadAndWrite)) {
        throw std::logic_error("This client does not have permission to send messages to the topic \"" + topic_ + "\"");
    }
    return client_->SendMessage(topic_, message, metadata);
}

void ChatRoom::GetMessageHistory(int historySize, HistoryCallback onSuccess, FailureCallback onFailure) {
    if (!client_) {
        if (onFailure) onFailure("The room was left");
        return;
    }
    client_->historyRetriever_->RetrieveHistory(
        topic_, historySize,
        [this, joined = joined_.Token(),
         onSuccess = std::move(onSuccess)](const std::vector<ChatHistoryMessage>& history) {
            // The token is checked before the room is touched, as the answer can come after the
            // room was left.
            if (joined.IsCancelled() || history.empty()) return;
            // The whole history is counted before the listeners are told once.
            for (const ChatHistoryMessage& entry : history) Count(entry.Message);
            TellUnreadCount();
            if (onSuccess) onSuccess(history);
        },
        [joined = joined_.Token(), onFailure = std::move(onFailure)](const std::string& error) {
            if (!joined.IsCancelled() && onFailure) onFailure(error);
        });
}

void ChatRoom::UnsubscribeClient() {
    // No history comes any more, even where the room has to stay for want of a connection.
    joined_ = {};
    if (client_) client_->UnsubscribeFromTopic(topic_);
}

// Counts before raising the message, so a listener that asks IsUnread gets the new state.
void ChatRoom::OnMessageReceived(const ChatMessage& message) {
    Count(message);
    TellUnreadCount();
    OnReceiveMessage.Raise(message);
}

void ChatRoom::OnLeft() {
    client_ = nullptr;
    joined_.Cancel();
}

void ChatRoom::Count(const ChatMessage& message) {
    // With lastRead_ at 100, a message of 100 counts as read and one of 101 as unread.
    if (message.timestamp > lastRead_) unread_.insert(message.id);
}

void ChatRoom::TellUnreadCount() {
    if (!reading_) OnUnreadCountUpdate.Raise(UnreadCount());
}

}  // namespace chat
