/*
 * Declares the store's screens together with the functions that create them, so that code can open
 * a screen without including its view controller. A creating function takes the factory and
 * returns a ScreenTask, which is awaited for the finished screen. Screens that need no further
 * arguments are declared by macro, and the two tabs that do need some are written out at the end.
 */
#pragma once

#include <string>
#include <vector>

#include "ui/framework/factory/declare_screen.h"

// The store and its offers.
namespace ui {

// A screen belongs in this list only if the factory and a token are enough to make it.
DECLARE_SCREEN(VIPLevelUpPopupViewController)
DECLARE_SCREEN(DiamondShopPopupViewController)
DECLARE_SCREEN(StoreDefaultBuyConfirmationPopupViewController)
DECLARE_SCREEN(StoreNoRewardIconsBuyConfirmationPopupViewController)
DECLARE_SCREEN(AdvancementRewardBuyConfirmationPopupViewController)
DECLARE_SCREEN(OffersViewController)
DECLARE_SCREEN(ContextualOffersPopupViewController)
DECLARE_SCREEN(DealSlotsPopupViewController)
DECLARE_SCREEN(PurchaseGiftPopupViewController)
DECLARE_SCREEN(StoreExchangeItemPopupViewController)
DECLARE_SCREEN(GauntletPassPurchaseViewController)
DECLARE_SCREEN(SeasonHeroExpPassPurchaseViewController)
DECLARE_SCREEN(StoreViewController)
DECLARE_SCREEN(MonthlyCardBuyConfirmationPopupViewController)
DECLARE_SCREEN(SpecialDealsBundlePopupViewController)
DECLARE_SCREEN(AdvancementRewardsPopupViewController)
DECLARE_SCREEN_AS(CreateMonthlyCardPopupViewController, AdvancementRewardsPopupViewController)
DECLARE_SCREEN(EventKingsRoadHailToTheKingViewController)
DECLARE_SCREEN(KickoffSetViewController)
DECLARE_SCREEN(EventKingsRoadDealsViewController)
DECLARE_SCREEN(LimitedOffersViewController)
DECLARE_SCREEN(SpecialDealsViewController)
DECLARE_SCREEN(DailyDealsViewController)
DECLARE_SCREEN(BiweeklyDealsViewController)
DECLARE_SCREEN(AdvancementRewardViewController)
DECLARE_SCREEN(MonthlyCardTabViewController)
DECLARE_SCREEN(GauntletPassViewController)
DECLARE_SCREEN(SeasonHeroExpPassViewController)
DECLARE_SCREEN(VIPViewController)
DECLARE_SCREEN(DiamondDealsViewController)
DECLARE_SCREEN(MainStoreTabViewController)
DECLARE_SCREEN(GuildStoreTabViewController)
DECLARE_SCREEN(DisbandStoreTabViewController)
DECLARE_SCREEN(GauntletStoreTabViewController)
class PurchaseGiftTabViewController;
// Written out because of the key. The forward declaration is enough to name the class in the task,
// but calling its methods takes the full definition.
ScreenTask<PurchaseGiftTabViewController> CreatePurchaseGiftTabViewController(ViewControllerFactory& factory,
                                                                              std::string purchaseGiftKey,
                                                                              CancellationToken token = {});
class OfferTabViewController;
// Neither the name key nor the currency types have a default, so a caller has to pass a list even
// if it is empty.
ScreenTask<OfferTabViewController> CreateOfferTabViewController(ViewControllerFactory& factory, std::string nameKey,
                                                                std::vector<std::string> walletCurrencyTypes,
                                                                CancellationToken token = {});

}  // namespace ui
