#pragma once

#include <string>

#include "ui/screens/popups/items/item_popup_view_controller.h"

namespace ui {

class PriceButton;
class StoreViewControllerHelper;

class ItemPurchasePopupView final : public ItemPopupView {
public:
    Ref<PriceButton> purchaseButton;
};

// Sells one product of a currency store, without a further question. Whoever Asks it hears whether it was bought.
class ItemPurchasePopupViewController final : public ItemPopupViewController {
public:
    using ViewType = ItemPurchasePopupView;
    using ItemPopupViewController::Setup;

    ItemPurchasePopupViewController(ItemPurchasePopupView& view, UIContext& context);

    // Closes, now or later, when the store doesn't have the product.
    void Setup(std::string productId);
    bool HasPurchasedItem() const { return hasPurchasedItem_; }

private:
    void UpdateView();
    Task<> Purchase();

    const Ref<PriceButton> purchaseButton_;
    StoreViewControllerHelper& helper_;
    std::string productId_;
    bool showsProduct_ = false, hasPurchasedItem_ = false;
};

}  // namespace ui
