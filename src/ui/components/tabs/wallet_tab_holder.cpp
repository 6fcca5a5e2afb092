/*
 * Joins a tab bar and a wallet in one screen. When the bar presents a tab, the constructor's
 * listener gives the wallet that tab's currencies, then calls the OnTabPresented hook and raises
 * OnActiveViewControllerChanged last.
 */
#include "ui/components/tabs/wallet_tab_holder.h"

#include "ui/components/wallet/simple_wallet_view.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(WalletTabHolderView, CanvasView, tabHolder, tabBarView, simpleWalletView)

WalletTabHolder::WalletTabHolder(WalletTabHolderView& view, UIContext& context)
    : ViewControllerOf(view, context), tabBar_(*this, *view.tabHolder, *view.tabBarView) {
    auto& wallet = AddComponent<SimpleWalletViewController>(*view.simpleWalletView, *this);
    Listen(tabBar_.OnTabPresented, [this, &wallet](ITabViewController& tab) {
        wallet.ShowCurrenciesOf(&tab.GetViewController());
        OnTabPresented(tab);
        OnActiveViewControllerChanged.Raise(tab.GetViewController());
    });
}

void WalletTabHolder::BackButtonImplementation() {
    ITabViewController* tab = tabBar_.PresentedTab();
    // The ordinary back action runs when no tab is shown or the tab leaves the button unhandled.
    if (!tab || !tab->HandleBackButton()) ViewController::BackButtonImplementation();
}

}  // namespace ui
