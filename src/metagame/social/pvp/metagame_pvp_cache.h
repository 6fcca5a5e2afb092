#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "battle/simulation/data/match_type.h"
#include "metagame/framework/metagame_cache.h"
#include "metagame/social/pvp/pvp_arena_leaderboard.h"

namespace protos {
class DataPlayerPvPArena;
}

namespace metagame {

// The player's standing in a mode against other players. Log-ins don't bring it: lists of opponents and battles tell
// the tickets, and the ladder comes when a screen asks for it.
class MetagamePvPCache : public MetagameCache {
public:
    MetagamePvPCache(MetagameProvider& provider, battle::MatchType matchType)
        : MetagameCache(provider), matchType_(matchType) {}

    // Another club stands elsewhere.
    void OnLogin(const LoginData& login) override;

    std::int32_t FreeTickets() const { return freeTickets_; }
    bool HasFreeTickets() const { return freeTickets_ > 0; }
    // Null until it was asked for.
    const PvPArenaLeaderboard* Leaderboard() const { return leaderboard_ ? &*leaderboard_ : nullptr; }
    // Others' attacks move the player, too. Where to, only a new ladder tells.
    bool KnowsPlace() const { return leaderboard_ && leaderboard_->CurrentPlayer.HasPosition() && !isPlaceOld_; }
    bool IsPlaceOld() const { return isPlaceOld_; }
    void ForgetPlace();

    void UpdateCache(const protos::DataPlayerPvPArena& message);
    // The player's own power on it is that of the teams as they are now.
    void UpdateLeaderboardCache(const protos::DataPvPArenaLeaderboard& message);
    // A battle takes one of the free tickets; false when there is none left.
    bool OptStartMatch();

private:
    std::int32_t GetOwnPower() const;

    const battle::MatchType matchType_;
    std::string playerId_;
    std::int32_t freeTickets_ = 0;
    std::optional<PvPArenaLeaderboard> leaderboard_;
    bool isPlaceOld_ = false;
};

}  // namespace metagame
