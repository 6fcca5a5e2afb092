#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(ClaimPurchaseGift, "metagame.purchaseGiftHandler.claimPurchaseGift", ClaimPurchaseGiftArgs, RewardsResponse)
