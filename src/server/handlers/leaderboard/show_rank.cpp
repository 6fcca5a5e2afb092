/*
 * Fills a leaderboard row: id and score come from the entry, name and badge from the player's
 * account, which is read on each call. The position is taken from the caller as it is.
 */
#include "server/handlers/leaderboard/show_rank.h"

#include "server/route.h"

namespace server {

protos::DataLeaderboardPlayer ShowRank(RouteContext& context, std::string_view leaderboardKey,
                                       const Scoreboard::Entry& entry, std::int64_t position) {
    const auto& player = context.Account(entry.Id).Read<protos::AuthenticatePayload>().dataplayer();
    protos::DataLeaderboardPlayer shown;
    shown.set_playerid(entry.Id);
    shown.set_username(player.username());
    shown.set_leaderboardkey(std::string(leaderboardKey));
    shown.set_clubbadgemask(player.clubbadgemask());
    shown.set_position(position);
    shown.set_score(entry.Score);
    return shown;
}

}  // namespace server
