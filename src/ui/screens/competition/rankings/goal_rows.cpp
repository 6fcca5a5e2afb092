#include "ui/screens/competition/rankings/goal_rows.h"

#include <algorithm>

namespace ui {

int CountCampaignGoalRows(std::span<const std::int32_t> goalPoints, int chapterLimit) {
    for (std::size_t i = goalPoints.size(); i-- > 0;) {
        if (goalPoints[i] <= chapterLimit) return static_cast<int>(i);
    }
    return static_cast<int>(goalPoints.size());
}

std::optional<int> FindWaitingGoal(const metagame::LeaderboardGoal& goal, const metagame::PlayerLeaderboardGoal& player,
                                   int rows) {
    for (int i = 0; i < std::min(goal.AchievedGoals, rows); ++i) {
        if (!player.HasClaimedGoalIndex(i)) return i;
    }
    return std::nullopt;
}

int GetFirstGoalRow(const metagame::LeaderboardGoal& goal, const metagame::PlayerLeaderboardGoal& player, int rows) {
    return std::max(FindWaitingGoal(goal, player, rows).value_or(std::min(goal.AchievedGoals, rows)) - 1, 0);
}

}  // namespace ui
