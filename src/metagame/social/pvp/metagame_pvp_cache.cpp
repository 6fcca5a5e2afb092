/*
 * Keeps a player's tickets and ladder for one PvP mode and tells observers when they change.
 * Server messages replace the stored values, while OptStartMatch takes a ticket locally until the
 * next UpdateCache overwrites the count. A log-in with another account clears what belonged to the
 * previous one.
 */
#include "metagame/social/pvp/metagame_pvp_cache.h"

#include <utility>

#include "foundation/storage/account_store.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/social/pvp/pvp_modes.h"
#include "protocol/data_pvp_arena.pb.h"

namespace metagame {

void MetagamePvPCache::OnLogin(const LoginData& login) {
    // The exchange stores the new id and yields the old one, so a repeated log-in of the same
    // account keeps its ladder and tickets.
    if (std::exchange(playerId_, login.Account.Id) == login.Account.Id) return;
    freeTickets_ = 0;
    leaderboard_.reset();
    isPlaceOld_ = false;
}

void MetagamePvPCache::UpdateCache(const protos::DataPlayerPvPArena& message) {
    freeTickets_ = message.freetickets();
    NotifyObservers();
}

void MetagamePvPCache::UpdateLeaderboardCache(const protos::DataPvPArenaLeaderboard& message) {
    PvPArenaLeaderboard& leaderboard = leaderboard_.emplace(message);
    isPlaceOld_ = false;
    leaderboard.CurrentPlayer.Power = GetOwnPower();
    // The player can stand in the list as well as in CurrentPlayer, so both get the same power.
    for (LeaderboardPlayer& player : leaderboard.Players) {
        if (player.PlayerId == leaderboard.CurrentPlayer.PlayerId) player.Power = leaderboard.CurrentPlayer.Power;
    }
    NotifyObservers();
}

void MetagamePvPCache::ForgetPlace() {
    isPlaceOld_ = true;
    NotifyObservers();
}

bool MetagamePvPCache::OptStartMatch() {
    if (!HasFreeTickets()) return false;
    --freeTickets_;
    NotifyObservers();
    return true;
}

std::int32_t MetagamePvPCache::GetOwnPower() const {
    std::int32_t power = 0;
    for (std::int32_t team = 0; team < GetPvPTeamCount(matchType_); ++team) {
        for (const HeroPtr& hero : Provider().DeckCache().GetDeckHeroes(matchType_, team)) {
            if (hero) power += hero->Power();
        }
    }
    return power;
}

}  // namespace metagame
