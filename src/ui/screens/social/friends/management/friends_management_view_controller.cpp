/*
 * Builds the popup with the tabs for requests, search and blocked players, and passes focus on to
 * the tab in view. The factory function creates the popup and its three tabs with the same
 * cancellation token and has them assembled. After that the tab bar holds the tabs, and this
 * controller speaks to the presented one through it.
 */
#include "ui/screens/social/friends/management/friends_management_view_controller.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "ui/components/tabs/tab_bar_view.h"
#include "ui/framework/factory/assembly.h"
#include "ui/framework/screen.h"
#include "ui/screens/social/screens.h"

namespace ui {

ELEMENT(FriendsManagementView, CanvasView, tabHolder, tabBarView)

ScreenTask<FriendsManagementViewController> CreateFriendsManagementViewController(ViewControllerFactory& factory,
                                                                                  CancellationToken token) {
    // The tabs must stand in the order of the Tab enum, as ShowTab turns its value into an index.
    // The requests tab alone is given a badge type.
    return AssembleTabs(
        factory.Create<FriendsManagementViewController>("FriendsManagementView", token),
        {{CreateFriendsRequestsViewController(factory, token), metagame::BadgeType::PendingFriendshipApproval},
         {CreateFriendsSearchViewController(factory, token)},
         {CreateFriendsBlockedViewController(factory, token)}});
}
LIST_SCREEN(CreateFriendsManagementViewController, "FriendsManagementView")

FriendsManagementViewController::FriendsManagementViewController(FriendsManagementView& view, UIContext& context)
    : ViewControllerOf(view, context), tabBar_(*this, *view.tabHolder, *view.tabBarView) {}

void FriendsManagementViewController::PresentImplementation() {
    analytics::AnalyticsWrapper::OpenFriendsManagementView();
}

void FriendsManagementViewController::FocusIn() {
    // There may be no presented tab, so the pointer is checked first.
    if (ViewController* tab = tabBar_.PresentedTabViewController()) tab->FocusInController();
}

void FriendsManagementViewController::FocusOut(bool willDismiss) {
    // The tab hears of lost focus just when the popup stays, for instance under another screen.
    // When the popup is to be dismissed, nothing is passed on here.
    if (ViewController* tab = tabBar_.PresentedTabViewController(); tab && !willDismiss) tab->FocusOutController(false);
}

}  // namespace ui
