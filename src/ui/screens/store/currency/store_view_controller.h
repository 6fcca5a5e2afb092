#pragma once

#include "ui/components/tabs/wallet_tab_holder.h"

namespace ui {

// Where the currencies that are earned by playing are spent: a tab for each.
class StoreViewController final : public WalletTabHolder {
public:
    enum class Tab { Store, Disband, Gauntlet, Guild };

    StoreViewController(WalletTabHolderView& view, UIContext& context);

    // Before or after the push. Nothing happens for a tab that the player doesn't have.
    void ShowTab(Tab tab);
};

}  // namespace ui
