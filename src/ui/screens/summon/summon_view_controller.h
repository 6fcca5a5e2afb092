#pragma once

#include "ui/components/tabs/wallet_tab_holder.h"

namespace ui {

// Holds the transfer office and the stargazing room, which opens after enough summons in the office.
class SummonViewController final : public WalletTabHolder {
public:
    enum class Tab { TransferOffice, Stargazing };

    SummonViewController(WalletTabHolderView& view, UIContext& context);

    void ShowTab(Tab tab);

private:
    bool CanPresentTab(ITabViewController& tab);
    Task<> ShowLockedPopup();
};

}  // namespace ui
