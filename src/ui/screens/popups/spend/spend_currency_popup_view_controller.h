#pragma once

#include <functional>
#include <memory>
#include <string>

#include "ui/framework/factory/screen_roles.h"
#include "ui/framework/view_controller.h"

namespace foundation {
class SmartText;
}

namespace ui {

class CostInfo;
class GemsOffer;
class ItemView;
class SmartButton;

class SpendCurrencyPopupView final : public CanvasView {
public:
    Ref<ItemView> price;
    Ref<foundation::SmartText> descriptionText;
    Ref<CostInfo> costInfo, costInfoFallback;
    Ref<SmartButton> confirmButton;
};

// Asks before something is paid for. It spends nothing and doesn't close by itself: the caller's action does both, and
// runs only when the player can pay.
class SpendCurrencyPopupViewController final : public ViewControllerOf<SpendCurrencyPopupView>,
                                               public ISpendCurrencyPopup {
public:
    using Item = std::shared_ptr<metagame::IItem>;

    SpendCurrencyPopupViewController(SpendCurrencyPopupView& view, UIContext& context);

    void Setup(std::string message, Item cost, std::function<void()> onConfirm) override;
    // With a fallback, that is what will be paid; the first cost's balance is only shown.
    void SetupFallback(std::string message, Item cost, Item fallback, std::function<void()> onConfirm);

private:
    const Item& Payable() const { return fallback_ ? fallback_ : cost_; }
    std::int64_t GetPlayerBalance(const metagame::IItem& cost) const;
    void UpdateViewCost();
    Task<> Confirm();
    Task<> OfferDiamonds();

    GemsOffer& gemsOffer_;
    Item cost_, fallback_;
    std::function<void()> onConfirm_;
};

}  // namespace ui
