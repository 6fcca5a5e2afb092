/*
 * Sorts players by score once, when a Ranking is made, and finds their places in that order.
 * ShowRank fills a leaderboard row from an entry and the player's account.
 */
#include "server/handlers/leaderboard/ranking.h"

#include <algorithm>
#include <utility>

#include "server/route.h"

namespace server {

Ranking::Ranking(std::vector<Entry> entries) : entries_(std::move(entries)) {
    std::ranges::sort(entries_, [](const Entry& a, const Entry& b) {
        // Equal scores go by id, so the order doesn't depend on how the entries came in: b with
        // 10, a with 10 and c with 20 become c, a, b.
        return a.Score != b.Score ? a.Score > b.Score : a.PlayerId < b.PlayerId;
    });
}

std::int64_t Ranking::GetPosition(std::string_view playerId) const {
    const auto entry = std::ranges::find(entries_, playerId, &Entry::PlayerId);
    return entry == entries_.end() ? 0 : entry - entries_.begin() + 1;
}

protos::DataLeaderboardPlayer ShowRank(RouteContext& context, std::string_view leaderboardKey,
                                       const Ranking::Entry& entry, std::int64_t position) {
    const auto& player = context.Account(entry.PlayerId).Read<protos::AuthenticatePayload>().dataplayer();
    protos::DataLeaderboardPlayer shown;
    shown.set_playerid(entry.PlayerId);
    shown.set_username(player.username());
    shown.set_leaderboardkey(std::string(leaderboardKey));
    shown.set_clubbadgemask(player.clubbadgemask());
    shown.set_position(position);
    shown.set_score(entry.Score);
    return shown;
}

}  // namespace server
