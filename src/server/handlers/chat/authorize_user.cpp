#include "protocol/data_chat_rooms.pb.h"
#include "server/route.h"

namespace server {

// The rooms that everybody may enter: one for all, one for each server and one for each language.
const Serve<routes::ChatAuthorizeUser> authorizeUser([](RouteContext& context, const protos::AuthorizeChatArgs& args) {
    protos::DataChatRooms answer;
    answer.add_rooms("server/global");
    answer.add_rooms("server/server-" + std::to_string(context.Player().servernumber()));
    if (!args.language().empty()) answer.add_rooms("language/" + args.language() + "-1");
    return answer;
});

}  // namespace server
