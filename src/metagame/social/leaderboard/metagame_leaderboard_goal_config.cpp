#include "metagame/social/leaderboard/metagame_leaderboard_goal_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameLeaderboardGoalConfig>;
