/*
 * Runs the hub as a shell around a tab bar and a map of widgets laid over it. Tabs are handed in
 * from outside in the order of HubTabs, because a position in that table serves as the index in
 * the bar. When a tab is presented, UpdateWidgets reads its row to show or hide the widgets, then
 * announces the new controller. Gaining focus is passed on to the presented tab, refreshes the
 * blocked buttons and starts the news, which nobody waits for.
 */
#include "ui/screens/hub/main_hub_view_controller.h"

#include <algorithm>

#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "services/telemetry/vesko.h"
#include "ui/components/tabs/tab_bar_button.h"
#include "ui/components/tabs/tab_bar_view.h"
#include "ui/framework/popups/generic_popup.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/root/i_app_delegate.h"
#include "ui/framework/screen.h"
#include "ui/framework/tab_view_controller.h"
#include "ui/screens/hub/hub_tabs.h"

namespace ui {
namespace {

// A tab that is not in the table gives the table's length, one past the last valid index.
int IndexOfHubTab(MainHubTab tab) {
    return static_cast<int>(std::ranges::find(HubTabs, tab, &HubTab::Tab) - std::begin(HubTabs));
}

}  // namespace

MainHubViewController::MainHubViewController(MainHubView& view, UIContext& context)
    : ViewControllerOf(view, context), tabBar_(*this, *view.tabHolder, *view.tabBarView) {
    Listen(tabBar_.OnTabPresented, &MainHubViewController::UpdateWidgets);
    // ShowNews calls CheckLevelUps as well; the lock inside it keeps the two from showing the same
    // level twice.
    AddCacheObserverCallback(Provider().PlayerCache(), &MainHubViewController::CheckLevelUps, ObserverType::Focus);
    AddCacheObserverCallback(Provider().FeatureFlagCache(), [this] { UpdateBlockedTabButtons(); });
}

void MainHubViewController::AddTab(const HubTab& row, std::shared_ptr<ITabViewController> tab) {
    tabBar_.AddTabViewController(tab, row.Tab == HomeTab, row.Badge, std::string(row.BadgeKey));
    // A tab that brings its own icon keeps it; the row's icon is the fallback.
    if (!tab->Icon().empty()) return;
    Picture& icon = *ButtonOf(row.Tab).imageIcon;
    icon.SetSpriteKey(row.Icon);
    icon.SetVisible(true);
}

void MainHubViewController::AddWidget(WidgetType type, ScreenPtr<> widget) {
    widget->BelongTo(*this);
    View& view = widget->GetView();
    view.Owner().SetParent(view_->widgetsHolder.Get());
    view.Owner().SetScale({1, 1, 1});
    view.Box().FillParent();
    widgets_[type] = std::move(widget);
}

ScreenPtr<> MainHubViewController::GetWidget(WidgetType type) const {
    const auto found = widgets_.find(type);
    return found == widgets_.end() ? nullptr : found->second;
}

void MainHubViewController::ShowTab(MainHubTab tab) {
    if (tab != MainHubTab::None) tabBar_.ShowTabViewControllerByIndex(IndexOfHubTab(tab));
}

void MainHubViewController::Destroy() {
    tabBar_.Destroy();
    for (const auto& [type, widget] : widgets_) {
        // Hidden first, while the widget can still be called.
        ShowWidget(type, false);
        widget->Destroy();
    }
}

void MainHubViewController::PresentImplementation() {
    Listen(Context().AppDelegate().ApplicationReturnedFromPause, &MainHubViewController::ApplicationReturnedFromPause);
    Keep(Rewards().TryShowInventoryIcon.Subscribe([this] { return TryShowInventoryIcon(); }));
}

void MainHubViewController::FocusIn() {
    services::Vesko::StartMarker("MainHubView");
    if (ViewController* tab = ActiveViewController()) tab->FocusInController();
    UpdateBlockedTabButtons();
    // Coming back into focus while earlier news is still being shown starts nothing new, as
    // ShowNews gives up when its lock is taken.
    ShowNews().Forget();
}

void MainHubViewController::FocusOut(bool willDismiss) {
    services::Vesko::StopMarker("MainHubView");
    ViewController* tab = ActiveViewController();
    if (tab && !willDismiss) tab->FocusOutController(false);
}

void MainHubViewController::BackButtonImplementation() {
    ITabViewController* tab = tabBar_.PresentedTab();
    // The tab has the first say. If it declines, the main tab leads to the exit question and every
    // other tab leads home.
    if (tab && tab->HandleBackButton()) return;
    if (tabBar_.IsMainTab()) {
        AskToExit().Forget();
    } else {
        ShowTab(HomeTab);
    }
}

void MainHubViewController::UpdateWidgets(ITabViewController& tab) {
    const HubTab& row = HubTabs[tabBar_.TabIndex()];
    ShowWidget(WidgetType::Wallet, row.ShowsWallet);
    ShowWidget(WidgetType::SideBars, row.ShowsSideBars);
    OnActiveViewControllerChanged.Raise(tab.GetViewController());
}

void MainHubViewController::ShowWidget(WidgetType type, bool shown) const {
    const auto widget = GetWidget(type).As<IWidgetViewController>();
    // A hub that was given no such widget is left as it is.
    if (!widget) return;
    if (shown) {
        widget->ShowWidget();
    } else {
        widget->HideWidget();
    }
}

void MainHubViewController::UpdateBlockedTabButtons() const {
    const metagame::MetagameFeatureFlagCache& flags = Provider().FeatureFlagCache();
    ButtonOf(MainHubTab::Compete).SetOnboardingBlocked(!flags.IsCompeteScreenEnabled());
    ButtonOf(MainHubTab::Club).SetOnboardingBlocked(!flags.IsClubScreenEnabled());
}

TabBarButtonMainHub& MainHubViewController::ButtonOf(MainHubTab tab) const {
    // The cast is to a reference, so a button of another class throws std::bad_cast instead of
    // giving null.
    return dynamic_cast<TabBarButtonMainHub&>(view_->tabBarView->GetButton(IndexOfHubTab(tab)));
}

// The bag, where rewards fly to, is in the right side bar. Below a popup nobody would see it.
bool MainHubViewController::TryShowInventoryIcon() const {
    if (!IsFocused()) return false;
    const ScreenPtr<> widget = GetWidget(WidgetType::SideBars);
    const auto sideBars = widget.As<ISideBars>();
    if (!sideBars || !widget->GetView().Owner().Active()) return false;
    sideBars->OpenRightSideBar(0.1f);
    return true;
}

Task<> MainHubViewController::AskToExit() {
    // Pressing back again while the question is open finds the lock taken and opens no second
    // popup.
    const Locker::Unlocker asking = askingToExit_.LockIfAvailable();
    if (!asking) co_return;
    const auto popup = co_await CreateGenericPopupViewController(Factory());
    // Makes one callback per button. They hold a bare pointer, which `popup` keeps valid until Ask
    // has its answer.
    const auto answer = [screen = popup.Get()](bool yes) { return [screen, yes] { screen->Answer(yes); }; };
    popup->Setup("exit_header", foundation::Localize("exit_description", foundation::Localize("game_name")),
                 BackBehaviour::UseButton2, ButtonData::TertiaryButton("btn_ok", answer(true)),
                 ButtonData::PrimaryButton("btn_cancel", answer(false)));
    const bool leaves = co_await Ask(popup);
    if (leaves) Context().AppDelegate().ExitGame();
}

}  // namespace ui
