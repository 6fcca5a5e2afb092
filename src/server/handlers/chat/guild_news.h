#pragma once

#include <string>

#include "metagame/social/chat/chat_message_wrapper.h"
#include "server/route_context.h"

namespace server {

class Guild;
using GuildNews = metagame::ChatMessageWrapper::Type;

// Says in the guild's room what has happened to a player, or what they announce. It can't be taken back: call it when
// nothing is left to refuse.
void TellGuildChat(RouteContext& context, const Guild& guild, GuildNews news, const std::string& playerId,
                   const std::string& text = "");

}  // namespace server
