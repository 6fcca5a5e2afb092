#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

namespace protos {
class DataLeaderboardGoal;
class DataLeaderboardGoalPlayerInfo;
class DataPlayerLeaderboardGoal;
}  // namespace protos

namespace metagame {

// Somebody who has reached a goal.
struct LeaderboardGoalPlayerInfo {
    explicit LeaderboardGoalPlayerInfo(const protos::DataLeaderboardGoalPlayerInfo& message);

    std::string Username;
    std::uint64_t ClubBadgeMask = 0;
    std::int64_t UnixAchievedAt = 0;
};

// How far all players together have come with a leaderboard's goals.
struct LeaderboardGoal {
    LeaderboardGoal() = default;
    explicit LeaderboardGoal(const protos::DataLeaderboardGoal& message);

    bool HasAchievedGoalIndex(std::int32_t goalIndex) const { return goalIndex < AchievedGoals; }

    std::int32_t AchievedGoals = 0;
    std::vector<LeaderboardGoalPlayerInfo> PlayerInfos;  // who was the first at each goal
};

// Whose rewards one player has collected.
struct PlayerLeaderboardGoal {
    PlayerLeaderboardGoal() = default;
    explicit PlayerLeaderboardGoal(const protos::DataPlayerLeaderboardGoal& message);

    bool HasClaimedGoalIndex(std::int32_t goalIndex) const {
        return std::ranges::find(CollectedGoalIndexes, goalIndex) != CollectedGoalIndexes.end();
    }
    void AddCollectedGoalIndex(std::int32_t goalIndex) { CollectedGoalIndexes.push_back(goalIndex); }

    std::vector<std::int32_t> CollectedGoalIndexes;
};

}  // namespace metagame
