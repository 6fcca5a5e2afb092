#pragma once

#include <string>

#include "base/named_enum.h"
#include "ui/components/tabs/wallet_tab_holder.h"
#include "ui/screens/hub/hub_roles.h"

namespace ui {

NAMED_ENUM(OffersTab, std::int32_t, None, VisitingMerchants, KickoffSet, KingsRoadEventDeals, MerchantShip, MonthlyCard,
           NobleSociety, DiamondShop, VIP)

// All that is on offer, in groups of pages. Which there are is settled when it is made: see offers_assembly.cpp.
class OffersViewController final : public WalletTabHolder, public IOffersScreen {
public:
    using Tab = OffersTab;
    enum class SubTab { None, MerchantShip_DailyDealsView, MerchantShip_BiweeklyDealsView };

    using WalletTabHolder::WalletTabHolder;

    // Before or after the push. Nothing happens for a tab that the player doesn't have; None is an error.
    void ShowTab(Tab tab) { tabBar_.ShowTabViewControllerByIndex(GetTabIndex(tab)); }
    void ShowSubTab(Tab tab, SubTab subTab);
    void ShowVIPTab() override { ShowTab(Tab::VIP); }
    void ShowDiamondShopTab() override { ShowTab(Tab::DiamondShop); }

    // The key of a group's name.
    static std::string GetTabName(Tab tab);

private:
    int GetTabIndex(Tab tab) const;
    void OnTabPresented(ITabViewController& group) override { PresentSubTab(group); }
    void PresentSubTab(ITabViewController& group);

    std::string subTabToShow_;
};

}  // namespace ui
