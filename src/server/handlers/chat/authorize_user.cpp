/*
 * Tells a player which chat rooms are theirs and, where this server has a chat, records the rooms
 * for them and adds an invitation to the chat service. Everything comes from the player's state
 * and guild except the language, which the request names.
 */
#include <algorithm>
#include <string>
#include <vector>

#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "protocol/data_chat_rooms.pb.h"
#include "protocol/routes/chat.h"
#include "server/chat/chat_rooms.h"
#include "server/chat/chat_service.h"
#include "server/handlers/guild/guild.h"
#include "server/handlers/player/progress.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

// One room for all, one for each server, one for each language that the game offers, and one for each guild.
const Serve<routes::ChatAuthorizeUser> authorizeUser([](RouteContext& context, const protos::AuthorizeChatArgs& args) {
    Require(IsFeatureOpen(context, metagame::FeatureFlag::Chat), "The chat isn't open to this player");
    std::vector<std::string> rooms{"server/global-1",
                                   "server/server-" + std::to_string(context.Player().servernumber())};
    const auto& languages = Config<metagame::MetagameFeatureFlagConfig>(context).AvailableLanguages;
    // A language that isn't offered adds no room, but the request still succeeds. So only names
    // from the configuration get into a room's name.
    if (std::ranges::count(languages, args.language()) > 0) rooms.push_back("language/" + args.language() + "-1");
    if (const auto guild = Guild::Find(context, context.PlayerId())) rooms.push_back(GuildChatRoom(guild->Data().id()));

    protos::DataChatRooms answer;
    answer.mutable_rooms()->Assign(rooms.begin(), rooms.end());
    // Without a chat, the game still learns the names of its rooms, but gets no service to connect
    // to.
    if (!context.Chat()) return answer;
    SetChatRooms(context, rooms);
    // A player who isn't online gets the rooms without an invitation.
    if (context.IsOnline(context.PlayerId())) *answer.mutable_service() = context.Chat()->Invite(context);
    return answer;
});

}  // namespace server
