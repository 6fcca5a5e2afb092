#pragma once

#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "metagame/social/chat/chat_message_wrapper.h"
#include "metagame/social/chat/repeat_guard.h"

namespace chat {
class ChatRoom;
}

namespace metagame {

class MetagameProvider;

// A joined room with its messages. It is made anew at every connection and whenever the player's rooms change: screens
// remember a room by its name.
class ChatRoomWrapper {
public:
    // Asks for the room's history.
    ChatRoomWrapper(std::shared_ptr<chat::ChatRoom> room, MetagameProvider& provider);
    // Leaves the room.
    ~ChatRoomWrapper();

    static bool GetIsPublicRoom(std::string_view name);

    const std::string& Name() const;
    // A guild's name is written by players.
    std::string LocalizedName() const;
    bool IsPublicRoom() const { return GetIsPublicRoom(Name()); }
    // The oldest first, without those of blocked players.
    std::vector<ChatMessageWrapper> Messages() const;

    // Of these messages.
    int UnreadCount() const;
    void SetReading(bool reading);
    void MarkAsRead();

    // Shows it at once. False when it can't be sent. A text repeated too soon is only shown to the player.
    bool SendMessage(const std::string& message);

    engine::Event<> OnReceiveMessage;
    engine::Event<> OnMessageRead;

private:
    static constexpr int HistorySize = 50;

    // Many messages share a second. What comes is the latest of its own, what the history holds was there before.
    enum class Order { Latest, Earliest };
    // Whether the messages have changed.
    bool Keep(const chat::ChatMessage& message, Order withinSecond);
    // Nobody reads, or counts, what players write who are blocked now, on either side.
    bool IsShown(const ChatMessageWrapper& entry) const;
    ChatMessageWrapper::Metadata GetMetadata() const;

    std::shared_ptr<chat::ChatRoom> room_;
    MetagameProvider& provider_;
    std::string playerId_;
    std::vector<ChatMessageWrapper> messages_;
    std::set<std::string> messagesIds_;
    RepeatGuard repeatGuard_;
    engine::Subscription hearing_;
};

}  // namespace metagame
