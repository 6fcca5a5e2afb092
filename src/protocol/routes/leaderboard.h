#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(GetLeaderboard, "metagame.leaderboardHandler.getLeaderboard", GetLeaderboardArgs, GetLeaderboardResponse)
HC_REQUEST(GetLeaderboardsTop1Players, "metagame.leaderboardHandler.getLeaderboardsTop1Players", GetLeaderboardsTop1PlayersArgs, GetLeaderboardsTop1PlayersResponse)
