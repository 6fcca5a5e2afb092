/*
 * Changes the name and the badge by which others know the player's club. Each route checks its
 * argument before it writes to the player's data, so a refused request changes nothing.
 */
#include "protocol/change_club_badge.pb.h"
#include "protocol/change_name.pb.h"
#include "protocol/routes/player.h"
#include "server/handlers/player/names.h"
#include "server/route.h"

namespace server {

const Serve<routes::PlayerChangeName> changeName([](RouteContext& context, const protos::ChangeNameArgs& args) {
    CheckName(args.name(), "club_name_up_to_n_characters");
    context.Player().set_username(args.name());
    protos::ChangeNameResponse answer;
    answer.set_name(args.name());
    return answer;
});

const Serve<routes::ChangeClubBadge> changeClubBadge([](RouteContext& context,
                                                        const protos::ChangeClubBadgeArgs& args) {
    // A mask of zero is refused, so the badge that is stored stays.
    Require(args.clubbadgemask() != 0, "An empty badge");
    context.Player().set_clubbadgemask(args.clubbadgemask());
});

}  // namespace server
