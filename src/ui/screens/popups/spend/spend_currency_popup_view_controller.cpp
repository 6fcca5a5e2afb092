/*
 * Asks the player to confirm a payment and shows the balances that matter for it. Setup is
 * SetupFallback without a fallback, and Payable then decides which of the two items is charged.
 * Confirm compares that item with the balance and either runs the caller's action, offers the
 * diamond shop or shows a tip. Balances are drawn again whenever the currencies cache changes.
 */
#include "ui/screens/popups/spend/spend_currency_popup_view_controller.h"

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/items/items.h"
#include "ui/components/amounts/cost_info.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/items/item_view.h"
#include "ui/framework/screen.h"
#include "ui/screens/popups/screens.h"
#include "ui/screens/popups/spend/gems_offer.h"
#include "ui/screens/store/offers/offers_view_controller.h"
#include "ui/screens/store/screens.h"

namespace ui {

ELEMENT(SpendCurrencyPopupView, CanvasView, price, descriptionText, costInfo, costInfoFallback, confirmButton)
SCREEN(SpendCurrencyPopupViewController, "SpendCurrencyPopupView")

SpendCurrencyPopupViewController::SpendCurrencyPopupViewController(SpendCurrencyPopupView& view, UIContext& context)
    : ViewControllerOf(view, context), gemsOffer_(AddComponent<GemsOffer>()) {
    OnClick(view.confirmButton, &SpendCurrencyPopupViewController::Confirm);
    AddCacheObserverCallback(Provider().CurrenciesCache(), &SpendCurrencyPopupViewController::UpdateViewCost);
}

void SpendCurrencyPopupViewController::Setup(std::string message, Item cost, std::function<void()> onConfirm) {
    SetupFallback(std::move(message), std::move(cost), nullptr, std::move(onConfirm));
}

void SpendCurrencyPopupViewController::SetupFallback(std::string message, Item cost, Item fallback,
                                                     std::function<void()> onConfirm) {
    cost_ = std::move(cost);
    fallback_ = std::move(fallback);
    onConfirm_ = std::move(onConfirm);
    view_->descriptionText->SetKey(message);
    // The price is the fallback if there is one: with a cost of A and a fallback of B, B is shown
    // here and checked in Confirm, while A appears only among the balances.
    view_->price->Show(Payable(), Tips());
    UpdateViewCost();
}

std::int64_t SpendCurrencyPopupViewController::GetPlayerBalance(const metagame::IItem& cost) const {
    return Provider().CurrenciesCache().GetCurrencyAmount(cost.Type());
}

void SpendCurrencyPopupViewController::UpdateViewCost() {
    const auto show = [this](CostInfo& info, const Item& cost) {
        // Without a fallback its balance is hidden, which also clears one left from an earlier
        // Setup.
        info.SetVisible(cost != nullptr);
        if (cost) info.Setup(GetPlayerBalance(*cost), *cost, TipRegister(), TipPosition::Top, /*hideCost=*/true);
    };
    show(*view_->costInfo, cost_);
    show(*view_->costInfoFallback, fallback_);
}

Task<> SpendCurrencyPopupViewController::Confirm() {
    // A copy, not a reference to the member: the caller's action may call Setup again and replace
    // the item while it is still in use here.
    const Item cost = Payable();
    if (!cost) co_return;
    // An exact match is enough: a balance of 100 pays a cost of 100 and leaves 0.
    if (GetPlayerBalance(*cost) >= cost->Amount()) {
        if (onConfirm_) onConfirm_();
    } else if (cost->Type() == metagame::Currencies::Hard) {
        co_await OfferDiamonds();
    } else {
        Tips().ShowAlertMessageTip("not_enough_currency");
    }
}

// Whether or not anything was bought, the caller sees a plain close.
Task<> SpendCurrencyPopupViewController::OfferDiamonds() {
    // Payable can be dereferenced here because Confirm, the only caller, has already returned on a
    // null cost.
    const Task<bool> answer = gemsOffer_.AskToBuy({Payable()->Type(), Payable()->Amount()});
    const bool wantsMore = co_await answer;
    if (!wantsMore) co_return;

    const auto offers = co_await CreateOffersViewController(Factory(), DismissCancellationToken());
    co_await PresentStackFullScreen(offers);
    offers->ShowTab(OffersTab::DiamondShop);
    co_await offers->WaitDismiss();
    // The action isn't run even if the player can pay by now; the purchase has to be started again
    // from the caller's screen. Declining the question returns earlier and leaves this popup open.
    Close();
}

}  // namespace ui
