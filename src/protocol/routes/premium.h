#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(PremiumCollectRewards, "metagame.premiumHandler.collectRewards", CollectPremiumRewards, RewardsResponse)
