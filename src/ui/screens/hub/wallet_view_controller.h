#pragma once

#include "ui/framework/view_controller.h"
#include "ui/screens/hub/hub_roles.h"
#include "ui/screens/hub/wallet_view.h"

namespace ui {

// The hub's wallet bar: shows the club and its money, leads to the shop and the settings, and is where rewards fly to.
class WalletViewController final : public ViewControllerOf<WalletView>, public IWidgetViewController {
public:
    WalletViewController(WalletView& view, UIContext& context);

    void ShowWidget() override;
    void HideWidget() override;

private:
    void PresentImplementation() override;
    void SetupTips();
    void OnCacheUpdate();
    Task<> OpenStore();
    Task<> OpenProfile();
};

}  // namespace ui
