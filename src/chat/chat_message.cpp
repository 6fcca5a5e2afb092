/*
 * Turns chat messages into JSON and back, both for what is published and for what the history
 * keeps. Parse reads one message and answers with nothing, not an exception, when a needed field
 * is missing or has the wrong type. ParseList reads a history, whose entries each carry a message
 * as a JSON text within a string, and passes that text to Parse.
 */
#include "chat/chat_message.h"

#include <nlohmann/json.hpp>
#include <utility>

#include "engine/device/guid.h"

namespace chat {

namespace {

using Json = nlohmann::ordered_json;

// Copying and writing a value recurse as deep as it is nested.
constexpr int DeepestNesting = 16;
constexpr std::int64_t LatestTimestamp = 253'402'300'799;  // the end of the year 9999

// Throws for a text that is none, or is nested too deep.
Json ParseShallow(std::string_view json) {
    return Json::parse(json, [](int depth, Json::parse_event_t, Json&) {
        // Runs while the text is still being read, so a deep one is given up before its value is
        // complete. The outermost value has depth 0: one inside 16 others passes, one inside 17
        // throws.
        if (depth > DeepestNesting) throw std::length_error("nested too deep");
        return true;
    });
}

}  // namespace

ChatMessage::ChatMessage(std::string game, std::string player, std::string text, std::int64_t time)
    : id(engine::RandomGuid()),
      gameId(std::move(game)),
      playerId(std::move(player)),
      timestamp(time),
      shouldModerate(true),
      Message(std::move(text)) {}

// The try block spans the whole function, so whatever at(), get_to() or value() throws ends in the
// same empty answer.
std::optional<ChatMessage> ChatMessage::Parse(std::string_view json) try {
    const Json object = ParseShallow(json);
    ChatMessage message;
    object.at("id").get_to(message.id);
    object.at("player_id").get_to(message.playerId);
    object.at("message").get_to(message.Message);
    const Json& time = object.at("timestamp");
    // Refuses -1, 1.5 and 253402300800 alike. The comparison is made unsigned, before the number
    // is put into the signed field.
    if (!time.is_number_unsigned() || time.get<std::uint64_t>() > LatestTimestamp) return std::nullopt;
    time.get_to(message.timestamp);
    // From here on a field may be missing and gets its default, but one of the wrong type, even
    // null, still rejects the message.
    message.gameId = object.value("game_id", "");
    message.blocked = object.value("blocked", false);
    message.shouldModerate = object.value("should_moderate", false);
    message.SetMetadata(object.value("metadata", Json()));
    return message;
} catch (const std::exception&) {
    return std::nullopt;
}

std::string ChatMessage::ToJson() const {
    Json object{{"id", id},
                {"game_id", gameId},
                {"player_id", playerId},
                {"timestamp", timestamp},
                {"blocked", blocked},
                {"should_moderate", shouldModerate},
                {"message", Message}};
    // Left out when null, which Parse reads back as null.
    if (Metadata) object["metadata"] = *Metadata;
    // Invalid UTF-8 is replaced; by default dump would throw.
    return object.dump(-1, ' ', false, Json::error_handler_t::replace);
}

void ChatMessage::SetMetadata(Json metadata) {
    // Copies of a message share this one value, which is const for that reason.
    Metadata = metadata.is_null() ? nullptr : std::make_shared<const Json>(std::move(metadata));
}

void ChatMessage::FilterMessage(const ChatFilters& filters) {
    // Each filter gets what the one before it returned, so their order matters.
    for (const auto& filter : filters) Message = filter->ProcessMessage(Message);
}

std::string ChatMessage::GetPlayerId() const {
    // "game:anna" and "game:anna:x" both give "anna"; without a colon the whole id is returned.
    const std::size_t colon = playerId.find(':');
    if (colon == std::string::npos) return playerId;
    const std::string rest = playerId.substr(colon + 1);
    return rest.substr(0, rest.find(':'));
}

std::optional<std::vector<ChatHistoryMessage>> ChatHistoryMessage::ParseList(std::string_view json) {
    // With false, a broken text gives a discarded value, which is no array, and no exception.
    const Json list = Json::parse(json, nullptr, false);
    if (!list.is_array()) return std::nullopt;
    std::vector<ChatHistoryMessage> history;
    for (const Json& entry : list) {
        const auto text = [&](const char* name) {
            const auto found = entry.find(name);
            return found != entry.end() && found->is_string() ? found->get<std::string>() : std::string();
        };
        // A missing payload becomes an empty text, which Parse rejects, so the entry is skipped.
        if (auto message = ChatMessage::Parse(text("payload")))
            history.push_back({text("topic"), std::move(*message), text("timestamp")});
    }
    return history;
}

}  // namespace chat
