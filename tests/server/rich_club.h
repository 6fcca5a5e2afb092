#pragma once

#include "protocol/authenticate_payload.pb.h"
#include "server/handlers/economy/balances.h"
#include "server/route_context.h"

namespace testing {

// For GameServer::As: opens all of the game to the player, and lets them pay for it.
inline void MakeClubRich(server::RouteContext& context) {
    context.Player().set_campaignstageid(61);
    server::Earn(context, {"hard", 1'000'000});
}

}  // namespace testing
