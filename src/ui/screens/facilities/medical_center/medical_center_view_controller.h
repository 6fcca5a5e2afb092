#pragma once

#include "ui/components/tabs/wallet_tab_holder.h"

namespace ui {

// Holds the tabs where heroes retire and are reset, below one wallet.
class MedicalCenterViewController final : public WalletTabHolder {
public:
    using WalletTabHolder::WalletTabHolder;

    void ShowRetireTab() { tabBar_.ShowTabViewControllerByIndex(0); }
    RectTransform& RetireTabButton() const { return view_->tabBarView->GetButton(0).LayoutRect(); }
};

}  // namespace ui
