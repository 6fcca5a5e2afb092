#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(BuyProduct, "metagame.storeHandler.buyProduct", BuyProductArgs, Content)
HC_REQUEST_OF_NOTHING(GetPendingOrders, "metagame.storeHandler.getPendingOrders", GetPendingOrdersResponse)
HC_STATE(GetPendingOrders)
HC_REQUEST_OF_NOTHING(GetStoreContent, "metagame.storeHandler.getStoreContent", GetStoreContentResponse)
HC_STATE(GetStoreContent)
HC_REQUEST_OF_NOTHING(GetStoreContentAndBaseSKUs, "metagame.storeHandler.getStoreContentAndBaseSKUs", GetStoreContentAndBaseSKUsResponse)
HC_STATE(GetStoreContentAndBaseSKUs)
