#pragma once

#include <cstdint>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "chat/contracts.h"

namespace chat {

// A message as it is published and as the history keeps it.
struct ChatMessage {
    ChatMessage() = default;
    // With a new id.
    ChatMessage(std::string game, std::string player, std::string text, std::int64_t time);

    // Anybody can publish anything: nothing for a text of another shape.
    static std::optional<ChatMessage> Parse(std::string_view json);
    std::string ToJson() const;

    void SetMetadata(nlohmann::ordered_json metadata);
    void FilterMessage(const ChatFilters& filters);
    // The sender without the game's id.
    std::string GetPlayerId() const;
    bool operator==(const ChatMessage& other) const { return id == other.id; }

    std::string id;
    std::string gameId;
    std::string playerId;
    std::int64_t timestamp = 0;  // seconds since 1970
    bool blocked = false;
    bool shouldModerate = false;
    std::string Message;
    std::shared_ptr<const nlohmann::ordered_json> Metadata;  // the game's own, of any shape; null without
};

struct ChatHistoryMessage {
    // Nothing unless it is a list; entries that are no messages are left out.
    static std::optional<std::vector<ChatHistoryMessage>> ParseList(std::string_view json);

    std::string Topic;
    ChatMessage Message;
    std::string Timestamp;  // ISO 8601
};

}  // namespace chat
