#pragma once

#include <map>
#include <memory>

#include "ui/components/tabs/tab_bar.h"
#include "ui/framework/factory/screen_roles.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/hub/hub_roles.h"
#include "ui/screens/hub/main_hub_view.h"

namespace ui {

class TabBarButtonMainHub;
struct HubTab;

enum class WidgetType { Wallet, SideBars };

// Home, after the start and after every battle: five tabs, the widgets over them, and the news that waited for the
// player's return. It keeps no state of the game.
class MainHubViewController final : public ViewControllerOf<MainHubView>,
                                    public IViewControllerContainer,
                                    public IMainHub {
public:
    MainHubViewController(MainHubView& view, UIContext& context);

    // In the order of HubTabs.
    void AddTab(const HubTab& row, std::shared_ptr<ITabViewController> tab);
    void AddWidget(WidgetType type, ScreenPtr<> widget);
    // Empty when the hub has none of that type.
    ScreenPtr<> GetWidget(WidgetType type) const;

    void ShowTab(MainHubTab tab) override;
    ViewController* ActiveViewController() const override { return tabBar_.PresentedTabViewController(); }
    void Destroy() override;

private:
    void PresentImplementation() override;
    void FocusIn() override;
    void FocusOut(bool willDismiss) override;
    void BackButtonImplementation() override;

    void UpdateWidgets(ITabViewController& tab);
    void ShowWidget(WidgetType type, bool shown) const;
    void UpdateBlockedTabButtons() const;
    TabBarButtonMainHub& ButtonOf(MainHubTab tab) const;
    bool TryShowInventoryIcon() const;
    Task<> AskToExit();

    // main_hub_news.cpp
    Task<> ShowNews();
    Task<> CheckLevelUps();
    Task<> ShowLevelUpPopup(ScreenTask<> popup, metagame::PlayerLevelUpInfo info);
    Task<> CheckStorePendingOrders();
    Task<> ApplicationReturnedFromPause(float pausedSeconds);

    TabBar tabBar_;
    std::map<WidgetType, ScreenPtr<>> widgets_;
    Locker showingNews_, showingLevelUps_, checkingOrders_, askingToExit_;
    bool shouldTryShowOldContextualOffer_ = true;
    bool owesOffer_ = false;  // to a player who was away
};

}  // namespace ui
