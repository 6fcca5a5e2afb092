/*
 * Turns a chat message into a list entry by reading the type, name and badge from its metadata.
 * Metadata of the wrong shape is refused as a whole, which leaves the entry with type None.
 */
#include "metagame/social/chat/chat_message_wrapper.h"

#include <nlohmann/json.hpp>
#include <utility>

namespace metagame {

std::optional<ChatMessageWrapper::Metadata> ChatMessageWrapper::Metadata::Of(const chat::ChatMessage& message) {
    if (!message.Metadata || !message.Metadata->is_object()) return std::nullopt;
    Metadata metadata;
    for (const auto& [name, value] : message.Metadata->items()) {
        // A null counts as a missing field and leaves the default.
        if (value.is_null()) continue;
        if (name == "type") {
            // A negative number turns into a huge unsigned one, so this one comparison also
            // refuses -1; 10, the last type, still passes.
            if (!value.is_number_integer() ||
                value.get<std::uint64_t>() > static_cast<std::uint64_t>(Type::GuildMemberDemoted))
                return std::nullopt;
            value.get_to(metadata.type);
        } else if (name == "playerName") {
            if (!value.is_string()) return std::nullopt;
            value.get_to(metadata.playerName);
        } else if (name == "badgeInfo") {
            if (!value.is_number_unsigned()) return std::nullopt;
            value.get_to(metadata.badgeInfo);
        }
    }
    return metadata;
}

nlohmann::ordered_json ChatMessageWrapper::Metadata::ToJson() const {
    return {{"type", type}, {"playerName", playerName}, {"badgeInfo", badgeInfo}};
}

ChatMessageWrapper ChatMessageWrapper::Message(ChatMessagePtr message, bool self) {
    std::optional<Metadata> metadata = Metadata::Of(*message);
    // Metadata that names no type still makes a user message, while a message without metadata
    // stays None.
    if (metadata && (metadata->type == Type::None || metadata->type == Type::UserMessage)) {
        metadata->type = self ? Type::UserMessageSelf : Type::UserMessage;
    }
    // Read before the pointer is moved from, since the braces below are evaluated from left to
    // right.
    const std::int64_t timestamp = message->timestamp;
    return {std::move(message), std::move(metadata).value_or(Metadata()), timestamp};
}

bool ChatMessageWrapper::operator==(const ChatMessageWrapper& other) const {
    if (type() != other.type() || timestamp != other.timestamp) return false;
    // The first comparison also covers two day lines, which both hold null; otherwise the messages
    // are compared by content.
    return message == other.message || (message && other.message && *message == *other.message);
}

}  // namespace metagame
