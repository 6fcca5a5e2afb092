#include "protocol/get_friends.pb.h"
#include "server/route.h"

namespace server {

// Nobody has friends yet.
const Serve<routes::GetFriends> getFriends([](RouteContext&, const protos::DefaultArgs&) {
    protos::GetFriendsResponse answer;
    answer.mutable_datafriends();
    return answer;
});

}  // namespace server
