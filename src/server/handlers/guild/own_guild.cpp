/*
 * Answers the requests for a player's guild, its bosses and their daily rewards with empty
 * handlers, which read neither the context nor the arguments.
 */
#include "protocol/get_guild_bosses.pb.h"
#include "protocol/get_guild_for_player.pb.h"
#include "server/route.h"

namespace server {

// Nobody is in a guild yet.
const Serve<routes::GetGuildForPlayer> getGuildForPlayer([](RouteContext&, const protos::GetGuildForPlayerArgs&) {});
const Serve<routes::GetGuildBosses> getGuildBosses([](RouteContext&, const protos::DefaultArgs&) {});
const Serve<routes::SendDailyGuildBossRewards> sendDailyGuildBossRewards([](RouteContext&, const protos::DefaultArgs&) {
});

}  // namespace server
