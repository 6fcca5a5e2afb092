#include "engine/core/utf8.h"
#include "protocol/change_club_badge.pb.h"
#include "protocol/change_name.pb.h"
#include "server/route.h"

namespace server {

const Serve<routes::PlayerChangeName> changeName([](RouteContext& context, const protos::ChangeNameArgs& args) {
    const std::size_t length = engine::CharacterCount(args.name());
    Check(length >= 3 && length <= 12, "club_name_up_to_n_characters");
    context.Player().set_username(args.name());
    protos::ChangeNameResponse answer;
    answer.set_name(args.name());
    return answer;
});

const Serve<routes::ChangeClubBadge> changeClubBadge([](RouteContext& context,
                                                        const protos::ChangeClubBadgeArgs& args) {
    Require(args.clubbadgemask() != 0, "An empty badge");
    context.Player().set_clubbadgemask(args.clubbadgemask());
});

}  // namespace server
