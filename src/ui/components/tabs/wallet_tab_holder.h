#pragma once

#include <memory>
#include <string>

#include "ui/components/tabs/tab_bar.h"

namespace ui {

class SimpleWalletView;

// A view file that needs nothing else is just <WalletTabs/>.
class WalletTabHolderView final : public CanvasView {
public:
    Ref<Node> tabHolder;
    Ref<TabBarView> tabBarView;
    Ref<SimpleWalletView> simpleWalletView;
};

// The base of a screen of tabs, below a wallet that shows the currencies of the present one.
class WalletTabHolder : public ViewControllerOf<WalletTabHolderView>, public IViewControllerContainer {
public:
    WalletTabHolder(WalletTabHolderView& view, UIContext& context);

    void AddTab(std::shared_ptr<ITabViewController> tab, bool mainTab, metagame::BadgeType badgeType,
                const std::string& badgeKey) {
        tabBar_.AddTabViewController(std::move(tab), mainTab, badgeType, badgeKey);
    }
    ViewController* ActiveViewController() const override { return tabBar_.PresentedTabViewController(); }
    void Destroy() override { tabBar_.Destroy(); }

protected:
    // Before anybody outside hears of it.
    virtual void OnTabPresented(ITabViewController& /*tab*/) {}

    TabBar tabBar_;

private:
    // The present tab is asked first.
    void BackButtonImplementation() override;
};

}  // namespace ui
