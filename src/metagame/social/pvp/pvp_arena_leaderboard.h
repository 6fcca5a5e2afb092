#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "metagame/economy/rewards/reward.h"
#include "metagame/social/leaderboard/leaderboard.h"

namespace protos {
class DataPvPArenaLeaderboard;
class DataPvPArenaLeaderboardPlayer;
}  // namespace protos

namespace metagame {

// A place on the ladder, or somebody to fight: with the power of their teams.
LeaderboardPlayer ToPvPArenaLeaderboardPlayer(const protos::DataPvPArenaLeaderboardPlayer& message);

// The ladder of one season, of the arena or the legends.
struct PvPArenaLeaderboard : Leaderboard {
    explicit PvPArenaLeaderboard(const protos::DataPvPArenaLeaderboard& message);

    std::string Id;
    std::int64_t UnixFreezeAt = 0;  // no battle begins from then on until the next season
    std::int64_t UnixFinishAt = 0;
    std::int64_t UnixDailyRewardAt = 0;
    std::vector<Reward> DailyRewards;  // for the player's place, as the next
    std::vector<Reward> SeasonRewards;
};

}  // namespace metagame
