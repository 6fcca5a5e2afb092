/*
 * Finds which goal rewards are still unclaimed and which row a goal list should open at, looking
 * only at the rows listed.
 */
#include "ui/screens/competition/rankings/goal_rows.h"

#include <algorithm>

namespace ui {

std::optional<int> FindWaitingGoal(const metagame::LeaderboardGoal& goal, const metagame::PlayerLeaderboardGoal& player,
                                   int rows) {
    for (int i = 0; i < std::min(goal.AchievedGoals, rows); ++i) {
        if (!player.HasClaimedGoalIndex(i)) return i;
    }
    return std::nullopt;
}

// With 5 goals reached and index 3 waiting it gives 2; with none waiting, 4; with none reached, 0.
int GetFirstGoalRow(const metagame::LeaderboardGoal& goal, const metagame::PlayerLeaderboardGoal& player, int rows) {
    return std::max(FindWaitingGoal(goal, player, rows).value_or(std::min(goal.AchievedGoals, rows)) - 1, 0);
}

}  // namespace ui
