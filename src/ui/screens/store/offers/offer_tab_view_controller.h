/*
 * Declares a group of pages that is itself a tab and has a tab bar of its own inside. The bar
 * adds, presents and destroys the pages, while the group answers for them to the outside with a
 * name, an icon, the currencies for the wallet and the page now active.
 */
#pragma once

#include <string>
#include <vector>

#include "ui/components/tabs/tab_bar.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"

namespace ui {

class OfferTabView final : public CanvasView {
public:
    Ref<Node> tabHolder, subTabsHolder;
    Ref<TabBarView> tabBarView;
};

// A tab of the offers screen: one page, or several with a strip to choose from.
class OfferTabViewController final : public TabViewController<OfferTabView>,
                                     public ISimpleWalletUICurrencies,
                                     public IViewControllerContainer {
public:
    OfferTabViewController(OfferTabView& view, UIContext& context, std::string nameKey,
                           std::vector<std::string> walletCurrencyTypes);

    void AddTab(std::shared_ptr<ITabViewController> page, bool mainTab, metagame::BadgeType badgeType,
                const std::string& badgeKey);
    // Takes the name key of a page, not its translated name. OffersViewController uses it to open
    // a page within a group.
    void ShowTab(std::string_view nameKey) { tabBar_.ShowTabViewControllerByName(nameKey); }

    std::string Name() const override;
    std::string Icon() const override;
    // The currencies belong to the group, so they stay the same whichever of its pages is
    // presented.
    std::vector<std::string> SimpleWalletItemTypes() const override { return walletCurrencyTypes_; }
    ViewController* ActiveViewController() const override { return tabBar_.PresentedTabViewController(); }
    void Destroy() override { tabBar_.Destroy(); }

private:
    std::string nameKey_;
    std::vector<std::string> walletCurrencyTypes_;
    TabBar tabBar_;
};

}  // namespace ui
