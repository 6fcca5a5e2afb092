#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(EarnItems, "metagame.inventoryCheatsHandler.earnItems", EarnItemsArgs, EarnItemsResponse)
HC_REQUEST(UpdateItems, "metagame.inventoryCheatsHandler.updateItems", UpdateItemsArgs, UpdateItemsResponse)
