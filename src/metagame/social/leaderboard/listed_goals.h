#pragma once

#include "metagame/social/leaderboard/metagame_leaderboard_goal_config.h"

namespace metagame {

struct MetagameChaptersConfig;

// How many of a leaderboard's goals players are shown. Of the campaign's, those before the last one within reach.
std::int32_t CountListedGoals(const MetagameLeaderboardGoalConfig::LeaderboardGoalItem& goals,
                              const MetagameChaptersConfig& chapters);

}  // namespace metagame
