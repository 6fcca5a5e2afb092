#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(AcceptsPlayMoney, "metagame.customStoreHandler.acceptsPlayMoney", DefaultArgs, BoolResponse)
HC_REQUEST(ClaimPendingOrders, "metagame.customStoreHandler.claimPendingOrders", DefaultArgs, ClaimPendingOrdersResponse)
HC_REQUEST(StoreConsumeCurrency, "metagame.customStoreHandler.consumeCurrency", ConsumeCurrencyArgs, RewardsResponse)
HC_REQUEST(StoreCustomizeBundle, "metagame.customStoreHandler.customizeBundle", CustomizeBundleArgs, DefaultResponse)
HC_REQUEST(DeliverOrder, "metagame.customStoreHandler.deliverOrder", DeliverOrderArgs, Content)
HC_REQUEST(StoreExchangeItem, "metagame.customStoreHandler.exchangeItem", ExchangeItemArgs, RewardsResponse)
HC_REQUEST(GetStoreOffers, "metagame.customStoreHandler.getStoreOffers", DefaultArgs, GetStoreOffersResponse)
HC_STATE(GetStoreOffers)
HC_REQUEST(PayWithPlayMoney, "metagame.customStoreHandler.payWithPlayMoney", PayWithPlayMoneyArgs, PayWithPlayMoneyResponse)
HC_PUSH(RefreshSeasonPush, "metagame.customStoreHandler.refreshSeasonPush", DefaultPush)
HC_PUSH(RefreshStorePush, "metagame.customStoreHandler.refreshStorePush", DefaultPush)
HC_PUSH(RefundPush, "metagame.customStoreHandler.refundPush", RefundResponse)
HC_REQUEST(ResetOffer, "metagame.customStoreHandler.resetOffer", ResetOfferArgs, DefaultResponse)
HC_REQUEST(ScheduleOffers, "metagame.customStoreHandler.scheduleOffers", DefaultArgs, DefaultResponse)
HC_REQUEST(SelectStoreSpecialDealHero, "metagame.customStoreHandler.selectStoreSpecialDealHero", SelectStoreSpecialDealHeroArgs, DefaultResponse)
