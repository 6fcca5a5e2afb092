#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "server/route_context.h"

namespace chat {
struct ChatMessage;
}

// Who may be in which room of the chat, and what was said there.
namespace server {

inline constexpr char ChatGameId[] = "oxivq";

std::string GuildChatRoom(const std::string& guildId);
std::string TopicOfRoom(const std::string& room);
// The player behind a user of the chat; empty when there is none.
std::string PlayerOfChatUser(RouteContext& context, std::string_view user);

// All rooms of the player who asks.
void SetChatRooms(RouteContext& context, const std::vector<std::string>& rooms);
// These two tell the player.
void AuthorizeChatRoom(RouteContext& context, const std::string& playerId, const std::string& room);
void UnauthorizeChatRoom(RouteContext& context, const std::string& playerId, const std::string& room);

void SetChatPassword(RouteContext& context, const std::string& playerId, const std::string& password);
bool IsChatPassword(RouteContext& context, const std::string& user, const std::string& password);
bool MayReadChat(RouteContext& context, const std::string& user, const std::string& topic);
// Publishes what a user has sent, if they may say it there, under the name and badge of their club.
void PassOnChatMessage(RouteContext& context, const std::string& user, const std::string& topic,
                       const std::string& payload);
// The server's own word, which nobody checks. Does nothing on a server without a chat.
void SayInChat(RouteContext& context, const std::string& room, const chat::ChatMessage& message);

// The last messages as the history page tells them, the oldest first.
std::string DescribeChatHistory(RouteContext& context, const std::string& topic, int limit);
void DeleteChatHistory(RouteContext& context, const std::string& room);

}  // namespace server
