#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(BuyProduct, "metagame.storeHandler.buyProduct", BuyProductArgs, Content)
HC_REQUEST_OF_NOTHING(GetPendingOrders, "metagame.storeHandler.getPendingOrders", GetPendingOrdersResponse)
HC_REQUEST_OF_NOTHING(GetStoreContent, "metagame.storeHandler.getStoreContent", GetStoreContentResponse)
HC_REQUEST_OF_NOTHING(GetStoreContentAndBaseSKUs, "metagame.storeHandler.getStoreContentAndBaseSKUs", GetStoreContentAndBaseSKUsResponse)
