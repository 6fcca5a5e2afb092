/*
 * Decides which players may read and write in which rooms, and keeps a bounded history for each
 * topic. A player's chat record holds bare room names and the hash of their password, while the
 * broker speaks of users and topics; PlayerOfChatUser and TopicOfRoom translate between the two.
 * What a player sends passes the checks in PassOnChatMessage, which drops it silently or goes on
 * with the server's own metadata, while SayInChat skips them. Both end in Publish, which records a
 * message before it hands it to the broker.
 */
#include "server/chat/chat_rooms.h"

#include <fmt/chrono.h>

#include <algorithm>
#include <cstdlib>
#include <nlohmann/json.hpp>

#include "chat/chat_message.h"
#include "engine/core/utf8.h"
#include "protocol/authenticate_payload.pb.h"
#include "protocol/data_chat_rooms.pb.h"
#include "protocol/routes/chat.h"
#include "server/accounts.h"
#include "server/bounds.h"
#include "server/chat/chat_service.h"
#include "server/records/chat.pb.h"

namespace server {

namespace {

// Null for a user who is no player.
const records::ChatAccount* FindChatAccount(RouteContext& context, const std::string& user) {
    const std::string playerId = PlayerOfChatUser(context, user);
    return playerId.empty() ? nullptr : &context.Account(playerId).Read<records::ChatAccount>();
}

protos::DataChatRooms Naming(const std::string& room) {
    protos::DataChatRooms rooms;
    rooms.add_rooms(room);
    return rooms;
}

// A topic is also the name of its history's document.
void Publish(RouteContext& context, const std::string& topic, const chat::ChatMessage& message) {
    // Without a chat nothing is recorded either.
    if (!context.Chat()) return;
    const std::string payload = message.ToJson();
    auto& entries = *context.Documents().Open(topic).Get<records::ChatHistory>().mutable_entries();
    records::ChatHistory::Entry& entry = *entries.Add();
    entry.set_payload(payload);
    entry.set_time(context.Now());
    // Drops the oldest beyond the bound: with 101 entries the first one goes, and with 100 or
    // fewer the count is 0 and all stay.
    entries.DeleteSubrange(0, std::max(0, entries.size() - Bounds::MostChatHistory));
    context.Chat()->Publish(topic, payload);
}

// Announcements and news of guilds have other types, and come from the server alone.
constexpr int UserMessage = 2;

// A second message of one id would take the first one's place for all who come later.
bool HasSaid(RouteContext& context, const std::string& topic, const chat::ChatMessage& message) {
    // Find rather than Open, as a topic without a history is a normal case here and simply means
    // that nothing was said.
    Document* room = context.Documents().Find(topic);
    return room && std::ranges::any_of(room->Read<records::ChatHistory>().entries(), [&](const auto& entry) {
               return chat::ChatMessage::Parse(entry.payload()) == message;
           });
}

bool IsPlayersOwnWord(const chat::ChatMessage& message) {
    // The order protects the last step: at throws when the key is absent, and contains is false
    // for metadata that isn't an object.
    return message.Metadata && message.Metadata->contains("type") && message.Metadata->at("type") == UserMessage;
}

}  // namespace

std::string GuildChatRoom(const std::string& guildId) {
    return "guild/" + guildId;
}

std::string TopicOfRoom(const std::string& room) {
    return chat::RoomTopicPrefix(ChatGameId) + room;
}

// With the prefix "oxivq:", the user "oxivq:abc" gives "abc" if that account exists; a name
// without the prefix or an unknown id gives an empty string.
std::string PlayerOfChatUser(RouteContext& context, std::string_view user) {
    const std::string prefix = std::string(ChatGameId) + ":";
    if (!user.starts_with(prefix)) return {};
    const std::string playerId(user.substr(prefix.size()));
    return context.HasAccount(playerId) ? playerId : std::string();
}

// Replaces the whole list and, unlike the two functions below, pushes nothing to the player.
void SetChatRooms(RouteContext& context, const std::vector<std::string>& rooms) {
    context.Own<records::ChatAccount>().mutable_rooms()->Assign(rooms.begin(), rooms.end());
}

void AuthorizeChatRoom(RouteContext& context, const std::string& playerId, const std::string& room) {
    auto& rooms = *context.Account(playerId).Get<records::ChatAccount>().mutable_rooms();
    // A room is listed once however often it is authorized, but the push is sent each time.
    if (std::ranges::find(rooms, room) == rooms.end()) *rooms.Add() = room;
    context.Push<routes::AuthorizeChatRooms>(playerId, Naming(room));
}

void UnauthorizeChatRoom(RouteContext& context, const std::string& playerId, const std::string& room) {
    auto& rooms = *context.Account(playerId).Get<records::ChatAccount>().mutable_rooms();
    // Removes each occurrence; a room that isn't listed changes nothing, and the player is still
    // told.
    rooms.erase(std::remove(rooms.begin(), rooms.end(), room), rooms.end());
    context.Push<routes::UnauthorizeChatRooms>(playerId, Naming(room));
}

void SetChatPassword(RouteContext& context, const std::string& playerId, const std::string& password) {
    context.Account(playerId).Get<records::ChatAccount>().set_password_hash(HashOfSecret(password));
}

// An account whose stored hash is empty accepts no password, since a computed hash has 32 bytes.
bool IsChatPassword(RouteContext& context, const std::string& user, const std::string& password) {
    const records::ChatAccount* account = FindChatAccount(context, user);
    return account && account->password_hash() == HashOfSecret(password);
}

bool MayReadChat(RouteContext& context, const std::string& user, const std::string& topic) {
    const records::ChatAccount* account = FindChatAccount(context, user);
    // The list holds room names, so each is turned into its topic for the comparison. Unknown
    // users may read nothing.
    return account && std::ranges::find(account->rooms(), topic, TopicOfRoom) != account->rooms().end();
}

void PassOnChatMessage(RouteContext& context, const std::string& user, const std::string& topic,
                       const std::string& payload) {
    // The size is checked before anything is looked up or parsed. Passing MayReadChat also proves
    // that the user is a player, on which the account lookup further down relies.
    if (payload.size() > Bounds::LongestChatMessage || !MayReadChat(context, user, topic)) return;
    auto message = chat::ChatMessage::Parse(payload);
    // The sender named inside the message must be the user who sent it, so nobody can speak as
    // another player.
    if (!message || message->playerId != user || !IsPlayersOwnWord(*message)) return;
    if (engine::CharacterCount(message->Message) > Bounds::LongestChatText || HasSaid(context, topic, *message)) return;
    // At a time of 1000 with an error of 300, a message stamped 1301 is dropped, stamps from 700
    // to 1300 are kept, and 699 becomes 1000.
    const std::int64_t now = context.Now(), error = Bounds::SecondsOfChatClockError;
    // A message from the future would stay the newest, and unread, for ever.
    if (message->timestamp > now + error) return;
    // The server's clock may have been set forward since the client learned the time.
    if (message->timestamp < now - error) message->timestamp = now;
    // Name and badge come from the stored account, not from what the client wrote.
    const auto& player =
        context.Account(PlayerOfChatUser(context, user)).Read<protos::AuthenticatePayload>().dataplayer();
    message->SetMetadata(
        {{"type", UserMessage}, {"playerName", player.username()}, {"badgeInfo", player.clubbadgemask()}});
    Publish(context, topic, *message);
}

// Takes a room's name, where PassOnChatMessage takes a full topic.
void SayInChat(RouteContext& context, const std::string& room, const chat::ChatMessage& message) {
    Publish(context, TopicOfRoom(room), message);
}

std::string DescribeChatHistory(RouteContext& context, const std::string& topic, int limit) {
    nlohmann::json list = nlohmann::json::array();
    if (Document* document = context.Documents().Find(topic)) {
        const auto& entries = document->Read<records::ChatHistory>().entries();
        // Starts so far from the end as the limit says: 100 entries and a limit of 20 begin at
        // index 80. A negative limit gives no messages, and one beyond the size gives all.
        for (int index = entries.size() - std::clamp(limit, 0, entries.size()); index < entries.size(); ++index) {
            list.push_back({{"topic", topic},
                            {"payload", entries[index].payload()},
                            {"timestamp", fmt::format("{:%FT%TZ}", fmt::gmtime(entries[index].time()))}});
        }
    }
    // A topic without a history gives an empty array, not an error.
    return list.dump();
}

void DeleteChatHistory(RouteContext& context, const std::string& room) {
    // A room in which nothing was said has no document, so there is nothing to delete.
    if (context.Documents().Find(TopicOfRoom(room))) context.Documents().Delete(TopicOfRoom(room));
}

}  // namespace server
