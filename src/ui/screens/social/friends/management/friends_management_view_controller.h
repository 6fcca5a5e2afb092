/*
 * Declares the popup that manages friendships, and its view. The controller is a thin shell around
 * a TabBar: adding, choosing and destroying tabs go straight to it, and focus is handed on to the
 * tab in view.
 */
#pragma once

#include <memory>
#include <string>

#include "ui/components/tabs/tab_bar.h"
#include "ui/framework/tab_view_controller.h"

namespace ui {

class FriendsManagementView final : public CanvasView {
public:
    Ref<Node> tabHolder;
    Ref<TabBarView> tabBarView;
};

// The popup that holds the requests, the search and the blocked players.
class FriendsManagementViewController final : public ViewControllerOf<FriendsManagementView> {
public:
    // The values are used as tab indices, so Search, which is 1, must be the second tab added. A
    // new tab needs its place both here and where the tabs are assembled.
    enum class Tab { Requests, Search, Blocked };

    FriendsManagementViewController(FriendsManagementView& view, UIContext& context);

    void AddTab(std::shared_ptr<ITabViewController> tab, bool mainTab, metagame::BadgeType badgeType,
                const std::string& badgeKey) {
        tabBar_.AddTabViewController(std::move(tab), mainTab, badgeType, badgeKey);
    }
    void ShowTab(Tab tab) { tabBar_.ShowTabViewControllerByIndex(static_cast<int>(tab)); }
    void Destroy() override { tabBar_.Destroy(); }

private:
    void PresentImplementation() override;
    void FocusIn() override;
    void FocusOut(bool willDismiss) override;

    TabBar tabBar_;
};

}  // namespace ui
