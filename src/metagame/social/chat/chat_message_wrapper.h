#pragma once

#include <cstdint>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>

#include "chat/chat_message.h"

namespace metagame {

using ChatMessagePtr = std::shared_ptr<const chat::ChatMessage>;

// An entry of a chat list: a message, or the line between two days.
struct ChatMessageWrapper {
    enum class Type {
        None,
        TimeStamp,
        UserMessage,
        UserMessageSelf,
        SystemAnnouncement,
        GuildAnnouncement,
        GuildMemberJoined,
        GuildMemberLeft,
        GuildMemberKicked,
        GuildMemberPromoted,
        GuildMemberDemoted,
    };

    // What the game sends along with a text.
    struct Metadata {
        // Nothing for a message without any, or with some of another shape.
        static std::optional<Metadata> Of(const chat::ChatMessage& message);
        nlohmann::ordered_json ToJson() const;

        Type type = Type::None;
        std::string playerName = {};
        std::uint64_t badgeInfo = 0;
    };

    static ChatMessageWrapper Message(ChatMessagePtr message, bool self);
    static ChatMessageWrapper TimeStamp(std::int64_t timestamp) { return {nullptr, {Type::TimeStamp}, timestamp}; }

    Type type() const { return metadata.type; }
    bool HasValidType() const { return type() != Type::None; }
    bool operator==(const ChatMessageWrapper& other) const;

    ChatMessagePtr message;
    Metadata metadata;
    std::int64_t timestamp = 0;
};

}  // namespace metagame
