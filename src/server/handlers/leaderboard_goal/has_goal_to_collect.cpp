#include "protocol/has_leaderboard_goal_to_collect.pb.h"
#include "server/route.h"

namespace server {

// Nobody has reached a goal yet.
const Serve<routes::HasLeaderboardGoalToCollect> hasLeaderboardGoalToCollect([](RouteContext&,
                                                                                const protos::DefaultArgs&) {});

}  // namespace server
