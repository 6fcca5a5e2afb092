#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(CollectMonthlyCardDailyRewards, "metagame.monthlyCardHandler.collectMonthlyCardDailyRewards", CollectMonthlyCardDailyRewardsArgs, CollectMonthlyCardDailyRewardsResponse)
HC_REQUEST(GetMonthlyCards, "metagame.monthlyCardHandler.getMonthlyCards", DefaultArgs, GetMonthlyCardsResponse)
HC_STATE(GetMonthlyCards)
