/*
 * Serves two of the legends' routes with empty handlers, which read neither the player's records
 * nor the ladder and set nothing.
 */
#include "protocol/has_pvp_arena_new_match_records_response.pb.h"
#include "protocol/has_pvp_arena_reward_to_receive.pb.h"
#include "server/route.h"

namespace server {

// Nobody has been attacked or rewarded yet.
const Serve<routes::HasPvPLegendsRewardToReceive> hasPvPLegendsRewardToReceive([](RouteContext&,
                                                                                  const protos::DefaultArgs&) {});
const Serve<routes::HasPvPLegendsNewMatchRecords> hasPvPLegendsNewMatchRecords([](RouteContext&,
                                                                                  const protos::DefaultArgs&) {});

}  // namespace server
