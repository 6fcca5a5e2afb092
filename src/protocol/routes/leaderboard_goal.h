#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(CollectLeaderboardGoal, "metagame.leaderboardGoalHandler.collectLeaderboardGoal", CollectLeaderboardGoalArgs, DefaultResponse)
HC_REQUEST(GetLeaderboardGoal, "metagame.leaderboardGoalHandler.getLeaderboardGoal", GetLeaderboardGoalArgs, GetLeaderboardGoalResponse)
HC_STATE(GetLeaderboardGoal)
HC_REQUEST(GetLeaderboardGoalTopPlayers, "metagame.leaderboardGoalHandler.getLeaderboardGoalTopPlayers", GetLeaderboardGoalTopPlayersArgs, GetLeaderboardGoalTopPlayersResponse)
HC_REQUEST(HasLeaderboardGoalToCollect, "metagame.leaderboardGoalHandler.hasLeaderboardGoalToCollect", DefaultArgs, HasLeaderboardGoalToCollectResponse)
HC_STATE(HasLeaderboardGoalToCollect)
