#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(ConsumeMultipleTimeConsumableItems, "metagame.timeConsumableHandler.consumeMultipleTimeConsumableItems", ConsumeMultipleTimeConsumableItemsArgs, RewardsResponse)
HC_REQUEST(ConsumeTimeConsumableItem, "metagame.timeConsumableHandler.consumeTimeConsumableItem", ConsumeTimeConsumableItemArgs, RewardsResponse)
