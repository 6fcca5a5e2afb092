#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(TimerCollectFastRewards, "metagame.timerHandler.collectFastRewards", CollectRewardsArgs, CollectRewardsResponse)
HC_REQUEST(TimerCollectRewards, "metagame.timerHandler.collectRewards", CollectRewardsArgs, CollectRewardsResponse)
HC_REQUEST(RefreshTimer, "metagame.timerHandler.refreshTimer", RefreshTimerArgs, RefreshTimerResponse)
