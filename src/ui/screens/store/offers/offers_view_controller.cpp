/*
 * Opens a group of offers, or one page in it, for callers that know only an enum value. GetTabName
 * turns the value into the key under which the assembly made the group, and GetTabIndex looks for
 * that key in the tab bar. A page asked for inside a group waits in subTabToShow_ until the group
 * is presented.
 */
#include "ui/screens/store/offers/offers_view_controller.h"

#include <stdexcept>

#include "metagame/economy/store/store_product.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/offers/offer_tab_view_controller.h"

namespace ui {

// These must be the names that the assembly gives its groups, or the lookup finds nothing. None
// leaves the switch and ends in the exception.
std::string OffersViewController::GetTabName(Tab tab) {
    switch (tab) {
        case Tab::VisitingMerchants:
            return "advancement_rewards";
        case Tab::KickoffSet:
            return metagame::GetSectionName("kickoff_set");
        case Tab::KingsRoadEventDeals:
            return "event_deals_title";
        case Tab::MerchantShip:
            return "merchant_ship_tab";
        case Tab::MonthlyCard:
            return metagame::GetSectionName("monthly_cards");
        case Tab::NobleSociety:
            return "gauntlet_pass";
        case Tab::DiamondShop:
            return metagame::GetSectionName("diamond_shop");
        case Tab::VIP:
            return "VIP";
        case Tab::None:
            break;
    }
    throw std::invalid_argument("There is no tab name for tab " + std::string(base::EnumName(tab)));
}

int OffersViewController::GetTabIndex(Tab tab) const {
    const int index = tabBar_.GetTabIndex(GetTabName(tab));
    // The gauntlet's pass is also the first page of both passes.
    return index < 0 && tab == Tab::NobleSociety ? tabBar_.GetTabIndex("season_passes_tab") : index;
}

void OffersViewController::ShowSubTab(Tab tab, SubTab subTab) {
    const int index = GetTabIndex(tab);
    if (index < 0) return;
    // Drops a page that still waits from an earlier call, so that SubTab::None doesn't open it.
    subTabToShow_.clear();
    if (subTab == SubTab::MerchantShip_DailyDealsView) subTabToShow_ = metagame::GetSectionName("daily_deals");
    if (subTab == SubTab::MerchantShip_BiweeklyDealsView) subTabToShow_ = metagame::GetSectionName("biweekly_deals");
    // A group that is already on screen gets its page directly. Otherwise ShowTab presents the
    // group, and OnTabPresented then calls PresentSubTab.
    if (index == tabBar_.TabIndex())
        PresentSubTab(tabBar_.Tab(index));
    else
        ShowTab(tab);
}

void OffersViewController::PresentSubTab(ITabViewController& group) {
    // The exchange empties the field as it reads it, so the request is served once and doesn't
    // come back at the next group. The cast throws if a tab in this bar isn't an
    // OfferTabViewController.
    if (!subTabToShow_.empty()) dynamic_cast<OfferTabViewController&>(group).ShowTab(std::exchange(subTabToShow_, {}));
}

}  // namespace ui
