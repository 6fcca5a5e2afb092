/*
 * Adds the playtest commands that bring chat into play: one restarts the server with chat, the
 * other makes a player say something there. Messages are put straight into the server's rooms
 * through OnServer, without passing through the speaker's game.
 */
#include <nlohmann/json.hpp>

#include "engine/driver/host.h"
#include "engine/views/value.h"
#include "metagame/social/chat/chat_message_wrapper.h"
#include "protocol/authenticate_payload.pb.h"
#include "server/chat/chat_rooms.h"
#include "server/handlers/guild/guild.h"
#include "tour/playtest/playtest.h"

namespace tour {

void Playtest::AddChatCommands() {
    using Entry = metagame::ChatMessageWrapper;
    AddSetUp({"with-chat", "", [this](const engine::Script::Words&) { StartServer(true); }});
    AddSetUp(
        {"said", "me|otherN global|guild TEXT [TIMES]", [this](const engine::Script::Words& words) {
             // Resolved before the time skip and before OnServer, since finding the id of "me" may
             // start the game.
             const std::string who = IdOf(words[0]);
             const int times = words.size() > 3 ? engine::ParseValue<int>(words[3]) : 1;
             // The order of messages within one second is not the order of their coming.
             host_->Skip(60);
             OnServer([&](server::RouteContext& context) {
                 // The guild is that of the player whom OnServer acts for, not of the speaker. So
                 // "said other0 guild" speaks in the room of the first player's guild.
                 const std::string room = words[1] == "guild"
                                              ? server::GuildChatRoom(server::Guild::OfPlayer(context).Data().id())
                                              : "server/global-1";
                 // The name and badge shown with the message come from the speaker's own account,
                 // whichever room it goes to.
                 const auto& player = context.Account(who).Read<protos::AuthenticatePayload>().dataplayer();
                 for (int time = 0; time < times; ++time) {
                     chat::ChatMessage message(server::ChatGameId, server::ChatGameId + (":" + who), words[2],
                                               context.Now());
                     message.SetMetadata(
                         Entry::Metadata{Entry::Type::UserMessage, player.username(), player.clubbadgemask()}.ToJson());
                     server::SayInChat(context, room, message);
                 }
             });
         }});
}

}  // namespace tour
