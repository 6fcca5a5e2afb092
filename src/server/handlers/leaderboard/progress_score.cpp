/*
 * Reads from a player's state how far they have come, chosen by the leaderboard's key: two keys
 * have fields of their own, and others must belong to a faction.
 */
#include "server/handlers/leaderboard/progress_score.h"

#include <algorithm>

#include "metagame/social/leaderboard/leaderboards.h"
#include "server/route.h"

namespace server {

namespace Leaderboards = metagame::Leaderboards;

std::int32_t GetProgressScore(const protos::AuthenticatePayload& state, std::string_view leaderboardKey) {
    if (leaderboardKey == Leaderboards::Campaign) return state.dataplayer().campaignstageid();
    if (leaderboardKey == Leaderboards::WorldTower) return state.dataplayer().worldtowerstageid();
    const std::string_view faction = Leaderboards::GetFaction(leaderboardKey);
    Require(!faction.empty(), "No such leaderboard");
    const auto& towers = state.datafactiontowers();
    const auto tower = std::ranges::find(towers, faction, &protos::DataFactionTower::factionname);
    // A tower that isn't in the player's state counts as floor 0.
    return tower == towers.end() ? 0 : tower->stageid();
}

}  // namespace server
