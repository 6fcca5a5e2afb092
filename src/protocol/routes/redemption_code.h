#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(ClaimRedemptionCode, "metagame.redemptionCodeHandler.claimRedemptionCode", ClaimRedemptionCodeArgs, RewardsResponse)
