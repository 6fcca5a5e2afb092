#pragma once

#include <optional>
#include <span>

#include "metagame/social/leaderboard/leaderboard_goal.h"

namespace ui {

// How many goals the campaign's ranking lists: those before the last one that the chapters reach.
int CountCampaignGoalRows(std::span<const std::int32_t> goalPoints, int chapterLimit);

// The first of the listed goals whose reward waits.
std::optional<int> FindWaitingGoal(const metagame::LeaderboardGoal& goal, const metagame::PlayerLeaderboardGoal& player,
                                   int rows);

// Where the list opens: above the first reward that waits, otherwise at the last goal reached.
int GetFirstGoalRow(const metagame::LeaderboardGoal& goal, const metagame::PlayerLeaderboardGoal& player, int rows);

}  // namespace ui
