/*
 * Runs one group of the offers screen, leaving the handling of its pages to a TabBar. AddTab hands
 * each page to the bar and then decides whether the strip for choosing pages is shown. When the
 * bar presents a page, the group passes that on through OnActiveViewControllerChanged. The name
 * key given at creation yields both the group's name and its icon.
 */
#include "ui/screens/store/offers/offer_tab_view_controller.h"

#include <map>

#include "ui/framework/screen.h"
#include "ui/screens/store/screens.h"

namespace ui {

ELEMENT(OfferTabView, CanvasView, tabHolder, subTabsHolder, tabBarView)

ScreenTask<OfferTabViewController> CreateOfferTabViewController(ViewControllerFactory& factory, std::string nameKey,
                                                                std::vector<std::string> walletCurrencyTypes,
                                                                CancellationToken token) {
    return factory.Create<OfferTabViewController>("OfferTabView", std::move(token), nameKey, walletCurrencyTypes);
}
LIST_SCREEN(CreateOfferTabViewController, "OfferTabView")

OfferTabViewController::OfferTabViewController(OfferTabView& view, UIContext& context, std::string nameKey,
                                               std::vector<std::string> walletCurrencyTypes)
    : TabViewController(view, context),
      nameKey_(std::move(nameKey)),
      walletCurrencyTypes_(std::move(walletCurrencyTypes)),
      tabBar_(*this, *view.tabHolder, *view.tabBarView) {
    Listen(tabBar_.OnTabPresented,
           [this](ITabViewController& page) { OnActiveViewControllerChanged.Raise(page.GetViewController()); });
}

void OfferTabViewController::AddTab(std::shared_ptr<ITabViewController> page, bool mainTab,
                                    metagame::BadgeType badgeType, const std::string& badgeKey) {
    tabBar_.AddTabViewController(std::move(page), mainTab, badgeType, badgeKey);
    // Counted after the page was added: the first page gives 1 and leaves the strip hidden, the
    // second gives 2 and shows it.
    view_->subTabsHolder->SetActive(tabBar_.TabsCount() > 1);
}

std::string OfferTabViewController::Name() const {
    return foundation::Localize(nameKey_);
}

std::string OfferTabViewController::Icon() const {
    // The keys are the name keys under which the assembly makes its groups, compared as plain
    // text. A group whose key is changed there loses its icon unless its row here changes too. The
    // map is built at the first call and then shared by all groups.
    static const std::map<std::string_view, const char*> icons = {
        {"store_section_kickoff_set_name", "offerGift"},
        {"event_deals_title", "iconKingsRoadCoin"},
        {"store_section_limited_offers_name", "iconLimitedOffers"},
        {"event_name_hero_growth_bundles", "iconSummonCardElite"},
        {"merchant_ship_tab", "offerShip"},
        {"advancement_rewards", "offerChestRoyal"},
        {"store_section_monthly_cards_name", "offerCardDeluxe"},
        {"gauntlet_pass", "iconGauntletTicket"},
        {"season_heroexp_pass", "iconHeroExpPass"},
        {"season_passes_tab", "iconHeroExpPass"},
        {"VIP", "iconVIPExp"},
        {"store_section_diamond_shop_name", "iconHard"},
    };
    // A key without a row isn't an error: it gets "offerGift".
    const auto icon = icons.find(nameKey_);
    return icon == icons.end() ? "offerGift" : icon->second;
}

}  // namespace ui
