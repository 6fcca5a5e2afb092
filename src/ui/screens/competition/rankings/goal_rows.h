#pragma once

#include <optional>

#include "metagame/social/leaderboard/leaderboard_goal.h"

namespace ui {

// The first of the listed goals whose reward waits.
std::optional<int> FindWaitingGoal(const metagame::LeaderboardGoal& goal, const metagame::PlayerLeaderboardGoal& player,
                                   int rows);

// Where the list opens: above the first reward that waits, otherwise at the last goal reached.
int GetFirstGoalRow(const metagame::LeaderboardGoal& goal, const metagame::PlayerLeaderboardGoal& player, int rows);

}  // namespace ui
