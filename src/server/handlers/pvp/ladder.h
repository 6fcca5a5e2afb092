#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/simulation/data/match_type.h"
#include "server/scoreboard.h"

namespace protos {
class DataPvPArenaLeaderboardPlayer;
}

namespace server {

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
    // Undoes such a change, and returns by how much the score changed now. A day that has ended since is settled as if it
    // had never been.
    std::int64_t TakeBack(const std::string& playerId, std::int64_t delta);
    // For the day of such a change, when it has been settled: the player ends it in the place from before. On later days
    // others have fought for that place.
    void RestorePlace(const std::string& playerId, std::int64_t place, std::int64_t changedAt);
    // From 1; 0 for those who don't take part.
    std::int64_t GetPosition(const std::string& playerId) const { return scores_.GetPosition(playerId); }
    // The same when a day ended, as far as rewards tell places apart.
    std::int64_t GetPositionAt(std::int64_t midnight, const std::string& playerId) const;
    std::vector<Scoreboard::Entry> GetBest(std::int64_t most) const { return scores_.GetEntries(0, most); }
    // Those in the places before and after the player's, or the place that they would begin in.
    std::vector<Scoreboard::Entry> GetNeighbours(const std::string& playerId, std::int64_t onEachSide) const;

private:
    void Begin();
    // Keeps the places of the days that have ended, before anything changes today.
    void SettleDays();
    std::string NameOfSettledPlaces() const;

    RouteContext& context_;
    battle::MatchType matchType_;
    std::int64_t startsAt_;
    Scoreboard scores_;
};

// A player as ladders show them, with the power of their teams.
protos::DataPvPArenaLeaderboardPlayer ShowPvPRank(RouteContext& context, battle::MatchType matchType,
                                                  const Scoreboard::Entry& entry, std::int64_t position);

}  // namespace server
