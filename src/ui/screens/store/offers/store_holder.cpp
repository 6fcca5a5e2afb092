/*
 * Joins a tab bar to a wallet: when the bar presents a tab, the wallet is told to show the
 * currencies of that tab's controller. The listener holds the wallet by reference, so the
 * component must live as long as the listener.
 */
#include "ui/screens/store/offers/store_holder.h"

#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(StoreHolderView, CanvasView, tabHolder, tabBarView, simpleWalletView)

StoreHolder::StoreHolder(StoreHolderView& view, UIContext& context)
    : ViewControllerOf(view, context), tabBar_(*this, *view.tabHolder, *view.tabBarView) {
    auto& wallet = AddComponent<SimpleWalletViewController>(*view_->simpleWalletView, *this);
    Listen(tabBar_.OnTabPresented,
           [&wallet](ITabViewController& tab) { wallet.ShowCurrenciesOf(&tab.GetViewController()); });
}

}  // namespace ui
