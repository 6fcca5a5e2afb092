#pragma once

#include <cstdint>
#include <string>

#include "battle/simulation/data/match_type.h"
#include "server/handlers/leaderboard/ranking.h"

namespace protos {
class DataPvPArenaLeaderboardPlayer;
}

namespace server {

class Document;
class RouteContext;

// A season of the arena or the legends: who takes part, and with how many points.
class Ladder {
public:
    // The season that runs now. The clubs of the house are on its ladder from the start.
    static Ladder Current(RouteContext& context, battle::MatchType matchType);
    // Any, by its start.
    Ladder(RouteContext& context, battle::MatchType matchType, std::int64_t startsAt);

    std::int64_t StartsAt() const { return startsAt_; }
    std::int64_t FreezesAt() const;  // no battle begins from then on
    std::int64_t FinishesAt() const;

    std::int64_t GetScore(const std::string& playerId) const;
    // Returns by how much it changed; nobody falls below nothing.
    std::int64_t AddScore(const std::string& playerId, std::int64_t delta);
    Ranking GetRanking() const;

private:
    void Begin();

    RouteContext& context_;
    std::int64_t startsAt_;
    Document& document_;
};

// A player as ladders show them, with the power of their teams.
protos::DataPvPArenaLeaderboardPlayer ShowPvPRank(RouteContext& context, battle::MatchType matchType,
                                                  const Ranking& ranking, const Ranking::Entry& entry);

}  // namespace server
