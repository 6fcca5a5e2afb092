#include <algorithm>

#include "foundation/util/text_case.h"
#include "protocol/search_friends.pb.h"
#include "server/handlers/friends/friendships.h"
#include "server/handlers/house/house_clubs.h"
#include "server/handlers/player/presence.h"
#include "server/route.h"

namespace server {

using protos::FriendshipStatus;

namespace {

constexpr std::size_t MostFound = 30;

// The players that fit best come first: by name or id, or for an empty text those who were here last, and then the clubs of the house.
std::vector<std::string> FindPlayers(RouteContext& context, const Friendships& friendships, const std::string& text) {
    const std::string wanted = foundation::ToLower(text);
    std::vector<std::pair<std::int64_t, std::string>> found;
    for (const std::string& id : GetAllClubs(context)) {
        const FriendshipStatus status = friendships.GetStatus(id);
        if (id == context.PlayerId() || status == FriendshipStatus::blockedBy) continue;
        if (wanted.empty()) {
            const std::int64_t rank = IsHouseClub(id) ? 1 : -GetLastOnline(context, id);
            if (status == FriendshipStatus::none) found.emplace_back(rank, id);
            continue;
        }
        const auto& player = context.Account(id).Get<protos::AuthenticatePayload>().dataplayer();
        const std::size_t place = foundation::ToLower(player.username()).find(wanted);
        if (place != std::string::npos || (!IsHouseClub(id) && id.starts_with(wanted))) found.emplace_back(place, id);
    }
    std::ranges::sort(found);
    std::vector<std::string> ids;
    for (const auto& [rank, id] : found) {
        if (ids.size() < MostFound) ids.push_back(id);
    }
    return ids;
}

}  // namespace

const Serve<routes::SearchPlayersByName> searchPlayersByName([](RouteContext& context,
                                                                const protos::SearchFriendsArgs& args) {
    const Friendships friendships(context);
    protos::SearchFriendsResponse answer;
    for (const std::string& id : FindPlayers(context, friendships, args.name())) {
        protos::DataFriend found;
        found.set_playerid(id);
        found.set_status(friendships.GetStatus(id));
        *answer.add_friends() = friendships.Describe(found);
    }
    return answer;
});

}  // namespace server
