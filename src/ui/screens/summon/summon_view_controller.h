#pragma once

#include <memory>
#include <string>

#include "ui/components/tabs/tab_bar.h"
#include "ui/framework/view_controller.h"

namespace ui {

class SimpleWalletView;
class SimpleWalletViewController;

class SummonView final : public CanvasView {
public:
    Ref<Node> tabHolder;
    Ref<TabBarView> tabBarView;
    Ref<SimpleWalletView> simpleWalletView;
};

// Holds the transfer office and the stargazing room, which opens after enough summons in the office.
class SummonViewController final : public ViewControllerOf<SummonView>, public IViewControllerContainer {
public:
    enum class Tab { TransferOffice, Stargazing };

    SummonViewController(SummonView& view, UIContext& context);

    void AddTab(std::shared_ptr<ITabViewController> tabVc, bool mainTab, metagame::BadgeType badgeType,
                const std::string& badgeKey);
    void ShowTab(Tab tab);
    ViewController* ActiveViewController() const override { return tabBar_.PresentedTabViewController(); }
    void Destroy() override { tabBar_.Destroy(); }

private:
    void BackButtonImplementation() override;
    bool CanPresentTab(ITabViewController& tab);
    void OnTabPresented(ITabViewController& tab);
    Task<> ShowLockedPopup();

    SimpleWalletViewController& wallet_;
    TabBar tabBar_;
};

}  // namespace ui
