/*
 * Offers a store product for sale, shown as the item of its first reward, with a button for the
 * price. Setup stores the id and calls UpdateView, which also runs when the store or the
 * currencies change. That looks the product up anew each time and either fills in the item and
 * price or closes the popup. Purchase buys by the same id and answers the popup on success.
 */
#include "ui/screens/popups/items/item_purchase_popup_view_controller.h"

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/store_product.h"
#include "ui/components/buttons/price_button.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/purchase/price.h"
#include "ui/screens/store/purchase/store_view_controller_helper.h"

namespace ui {

ELEMENT(ItemPurchasePopupView, ItemPopupView, purchaseButton)
SCREEN(ItemPurchasePopupViewController, "ItemPurchasePopupView")

ItemPurchasePopupViewController::ItemPurchasePopupViewController(ItemPurchasePopupView& view, UIContext& context)
    : ItemPopupViewController(view, context),
      purchaseButton_(view.purchaseButton),
      helper_(AddComponent<StoreViewControllerHelper>("ItemPurchasePopupView")) {
    OnClick(purchaseButton_, &ItemPurchasePopupViewController::Purchase);
    AddCacheObserverCallback(Provider().StoreCache(), &ItemPurchasePopupViewController::UpdateView);
    AddCacheObserverCallback(Provider().CurrenciesCache(), &ItemPurchasePopupViewController::UpdateView);
}

void ItemPurchasePopupViewController::Setup(std::string productId) {
    productId_ = std::move(productId);
    // Makes the next UpdateView fill in the item whatever its category. Later updates do so again
    // only if it isn't gear.
    showsProduct_ = false;
    UpdateView();
}

void ItemPurchasePopupViewController::UpdateView() {
    const auto product = Provider().StoreCache().GetProduct(productId_);
    const std::vector<metagame::Reward> rewards =
        product ? metagame::GetRewards(*product) : std::vector<metagame::Reward>();
    // A missing product and one without rewards end alike. Past this check both rewards.front()
    // and *product can be relied on.
    if (rewards.empty()) {
        Tips().ShowAlertMessageTip("Product not Found");
        return Close();
    }
    // Filling in gear once more would take away the search button that the store has added.
    if (!std::exchange(showsProduct_, true) || rewards.front().Category != metagame::Categories::Gear)
        Setup(metagame::RewardEnricher(Provider()).ToItem(rewards.front()));
    ShowPrice(*purchaseButton_, *product, Provider());
}

Task<> ItemPurchasePopupViewController::Purchase() {
    // Kept for the whole coroutine, so that cache changes made by the purchase don't run
    // UpdateView in the middle of it.
    const auto unobserved = DisableCacheObserverForThisMethod();
    const Task<PurchaseResult> purchase = helper_.BuyProduct(productId_, /*skipConfirmation=*/true);
    const PurchaseResult result = co_await purchase;
    // Without a successful purchase the popup stays open and no answer is given.
    if (!result) co_return;
    // Set before Answer, so that it already holds when the answer is given.
    hasPurchasedItem_ = true;
    Answer(true);
}

}  // namespace ui
