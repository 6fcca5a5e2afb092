#pragma once

#include <memory>
#include <string>

#include "ui/components/tabs/tab_bar.h"
#include "ui/components/wallet/simple_wallet_view.h"

namespace ui {

class StoreHolderView final : public CanvasView {
public:
    Ref<Node> tabHolder;
    Ref<TabBarView> tabBarView;
    Ref<SimpleWalletView> simpleWalletView;
};

// What the offers screen and the currency store share: tabs, and a wallet that shows the currencies of the present one.
class StoreHolder : public ViewControllerOf<StoreHolderView> {
public:
    StoreHolder(StoreHolderView& view, UIContext& context);

    void AddTab(std::shared_ptr<ITabViewController> tab, bool mainTab, metagame::BadgeType badgeType,
                const std::string& badgeKey) {
        tabBar_.AddTabViewController(std::move(tab), mainTab, badgeType, badgeKey);
    }
    void Destroy() override { tabBar_.Destroy(); }

protected:
    TabBar tabBar_;
};

}  // namespace ui
