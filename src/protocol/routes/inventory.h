#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(InventoryMarkAsSeen, "metagame.inventoryHandler.markAsSeen", MarkAsSeenArgs, MarkAsSeenResponse)
