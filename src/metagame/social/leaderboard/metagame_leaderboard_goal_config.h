#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/economy/rewards/reward.h"

namespace metagame {

// Goals that all players reach together: as soon as one of them gets there, everybody may collect the reward.
struct MetagameLeaderboardGoalConfig {
    struct LeaderboardGoalItem {
        std::string LeaderboardKey;
        Reward GoalReward;                     // of every goal
        std::vector<std::int32_t> GoalPoints;  // the score for each; of the campaign, the chapter
        FIELDS(LeaderboardKey, GoalReward, GoalPoints)
    };

    // Null for leaderboards without goals.
    const LeaderboardGoalItem* GetLeaderboardGoal(std::string_view leaderboardKey) const;

    std::vector<LeaderboardGoalItem> LeaderboardGoals;
    FIELDS(LeaderboardGoals)
};

}  // namespace metagame
