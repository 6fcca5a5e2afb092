#pragma once

#include <cstdint>
#include <string_view>

#include "protocol/data_leaderboard.pb.h"
#include "server/scoreboard.h"

namespace server {

class RouteContext;

// A player as leaderboards show them.
protos::DataLeaderboardPlayer ShowRank(RouteContext& context, std::string_view leaderboardKey,
                                       const Scoreboard::Entry& entry, std::int64_t position);

}  // namespace server
