/*
 * Puts news about a guild's player into the guild's chat room as a message in that player's name.
 */
#include "server/handlers/chat/guild_news.h"

#include <nlohmann/json.hpp>

#include "protocol/authenticate_payload.pb.h"
#include "server/chat/chat_rooms.h"
#include "server/chat/chat_service.h"
#include "server/handlers/guild/guild.h"

namespace server {

void TellGuildChat(RouteContext& context, const Guild& guild, GuildNews news, const std::string& playerId,
                   const std::string& text) {
    // News that can't be told is dropped without a refusal, so the request that caused it still
    // succeeds.
    if (!context.Chat() || !context.HasAccount(playerId)) return;
    // The limit on speaking applies to whoever makes the request, who may be somebody other than
    // the player in the news.
    const std::string speaker = std::string(ChatGameId) + ":" + context.PlayerId();
    if (!context.Chat()->MaySpeak(speaker, context.NowMilliseconds())) return;
    const auto& player = context.Account(playerId).Read<protos::AuthenticatePayload>().dataplayer();
    chat::ChatMessage message(ChatGameId, std::string(ChatGameId) + ":" + playerId, text, context.Now());
    message.SetMetadata(
        metagame::ChatMessageWrapper::Metadata{news, player.username(), player.clubbadgemask()}.ToJson());
    SayInChat(context, GuildChatRoom(guild.Data().id()), message);
}

}  // namespace server
