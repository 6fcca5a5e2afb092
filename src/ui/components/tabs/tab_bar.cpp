/*
 * Keeps the tabs' controllers and the bar's buttons in step through shownIndex_, which is -1 while
 * no tab is shown. Tabs are asked for by index, from a button, from the container's active
 * controller or when the parent has been presented. Showing and dismissing take time, so both look
 * at the index again after the wait, and a newer choice wins.
 */
#include "ui/components/tabs/tab_bar.h"

#include "engine/assets/assets.h"
#include "foundation/localization/localization_extensions.h"

namespace ui {

TabBar::TabBar(ViewController& parentVc, Node& tabHolder, TabBarView& tabBarView)
    : parentVc_(parentVc), tabHolder_(&tabHolder), tabBarView_(&tabBarView) {
    if (auto* container = dynamic_cast<IViewControllerContainer*>(&parentVc)) {
        holderEvents_.push_back(container->OnActiveViewControllerChanged.Subscribe([this](ViewController& active) {
            // FindTab gives -1 for a controller that is none of the tabs, and ShowTab ignores
            // that.
            ShowTabViewControllerByIndex(
                FindTab([&](ITabViewController& tab) { return &tab.GetViewController() == &active; }));
        }));
    }
    holderEvents_.push_back(parentVc.PostPresented.Subscribe([this](ViewController&) {
        // A tab chosen before the parent was presented stays.
        if (shownIndex_ < 0) SelectMainTab();
    }));
    holderEvents_.push_back(
        parentVc.PostDismissed.Subscribe([this](ViewController&) { DismissPresentedTab().Forget(); }));
    tabBarView.CanSelectTab = [this](int index) { return CanPresent(index); };
}

// The view stays until the frame ends; its buttons must lead nowhere meanwhile.
TabBar::~TabBar() {
    // Coroutines still waiting hold their own copy of the token. They test it before any member
    // when they resume, so they do not touch the bar that is gone.
    life_.Cancel();
    if (tabBarView_) tabBarView_->CanSelectTab = [](int) { return false; };
}

void TabBar::AddTabViewController(std::shared_ptr<ITabViewController> tabVc, bool mainTab,
                                  metagame::BadgeType badgeType, const std::string& badgeKey) {
    // The count before adding is the new tab's index. The button's handlers keep it, so the order
    // of tabs must not change.
    const int index = TabsCount();
    ITabViewController& tab = *tabViewControllers_.emplace_back(std::move(tabVc));
    tab.SetParent(parentVc_, *tabHolder_);
    const std::string icon = tab.Icon();
    tabBarView_->AddButton(
        tab.Name(), icon.empty() ? nullptr : Assets::Current().GetSprite(icon), badgeType, badgeKey,
        [this, index] { ShowTabViewControllerByIndex(index); },
        [this, index] { DismissTab(index, life_.Token()).Forget(); }, tab.Audio());
    if (mainTab) mainIndex_ = index;
}

Task<> TabBar::ShowTab(int index, CancellationToken life) {
    if (index < 0 || index == shownIndex_ || !CanPresent(index)) co_return;
    // Set before the wait, so a second call for the same tab returns at once and one for another
    // tab can take over.
    shownIndex_ = index;
    tabBarView_->SelectTab(index);
    const Task<> presented = Tab(index).PresentTab();
    co_await presented;
    // A tab that was left while it came in is not announced: the holder would take that for a wish to return to it.
    if (!life.IsCancelled() && shownIndex_ == index) OnTabPresented.Raise(Tab(index));
}

Task<> TabBar::DismissTab(int index, CancellationToken life) {
    const Task<> dismissed = Tab(index).DismissTab();
    co_await dismissed;
    // The selection is cleared only if this tab is still the chosen one and its controller is not
    // presented off the stack.
    if (life.IsCancelled() || shownIndex_ != index || Tab(index).GetViewController().IsPresentedOffStack()) co_return;
    shownIndex_ = -1;
    tabBarView_->ResetSelectedTab();
}

Task<> TabBar::DismissPresentedTab() {
    if (shownIndex_ < 0) co_return;
    // Cleared before the wait, so a tab shown meanwhile is left alone. No member is read
    // afterwards, so no token is needed.
    const int index = std::exchange(shownIndex_, -1);
    if (tabBarView_) tabBarView_->ResetSelectedTab();
    const Task<> dismissed = Tab(index).DismissTab();
    co_await dismissed;
}

void TabBar::Destroy() {
    for (const auto& tab : tabViewControllers_) tab->GetViewController().Destroy();
}

int TabBar::GetTabIndex(std::string_view tabName) const {
    // Compares texts in the player's language, as tabs give their names translated. Without a
    // match the result is -1.
    return FindTab([name = foundation::Localize(tabName)](ITabViewController& tab) { return tab.Name() == name; });
}

ViewController* TabBar::PresentedTabViewController() const {
    return shownIndex_ < 0 ? nullptr : &Tab(shownIndex_).GetViewController();
}

int TabBar::FindTab(const std::function<bool(ITabViewController&)>& matches) const {
    for (int index = 0; index < TabsCount(); ++index) {
        // Of several matches the first counts.
        if (matches(Tab(index))) return index;
    }
    return -1;
}

}  // namespace ui
