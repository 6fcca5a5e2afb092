#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "ui/components/tabs/tab_bar_view.h"
#include "ui/framework/tab_view_controller.h"

namespace ui {

// Shows one of a holder's tabs at a time. A member of the holder: the main tab comes whenever the holder is presented,
// and the shown tab goes when it is dismissed.
class TabBar {
public:
    TabBar(ViewController& parentVc, Node& tabHolder, TabBarView& tabBarView);
    ~TabBar();
    TabBar(const TabBar&) = delete;
    TabBar& operator=(const TabBar&) = delete;

    // Keeps a tab from being shown by answering false. One tap on a tab that is allowed asks several times.
    std::function<bool(ITabViewController&)> CanPresentTab;
    Event<ITabViewController&> OnTabPresented;

    void AddTabViewController(std::shared_ptr<ITabViewController> tabVc, bool mainTab = false,
                              metagame::BadgeType badgeType = metagame::BadgeType::None,
                              const std::string& badgeKey = {});

    // These do nothing when there is no such tab. Names are keys.
    void ShowTabViewControllerByIndex(int index) { ShowTab(index, life_.Token()).Forget(); }
    void ShowTabViewControllerByName(std::string_view tabName) { ShowTabViewControllerByIndex(GetTabIndex(tabName)); }
    template <class T>
    void ShowTabViewController() {
        ShowTabViewControllerByIndex(
            FindTab([](ITabViewController& tab) { return dynamic_cast<T*>(&tab) != nullptr; }));
    }
    void SelectMainTab() { tabBarView_->SelectTab(mainIndex_); }
    Task<> DismissPresentedTab();
    // From the holder's own Destroy.
    void Destroy();

    // -1 when there is none.
    int GetTabIndex(std::string_view tabName) const;
    int TabIndex() const { return shownIndex_; }
    int TabsCount() const { return static_cast<int>(tabViewControllers_.size()); }
    bool IsPresentingTabViewController() const { return shownIndex_ >= 0; }
    bool IsMainTab() const { return shownIndex_ == mainIndex_; }
    ITabViewController& Tab(int index) const { return *tabViewControllers_.at(static_cast<std::size_t>(index)); }
    // Null while none is shown.
    ITabViewController* PresentedTab() const { return shownIndex_ < 0 ? nullptr : &Tab(shownIndex_); }
    ViewController* PresentedTabViewController() const;

private:
    int FindTab(const std::function<bool(ITabViewController&)>& matches) const;
    bool CanPresent(int index) const { return index < TabsCount() && (!CanPresentTab || CanPresentTab(Tab(index))); }
    Task<> ShowTab(int index, CancellationToken life);
    Task<> DismissTab(int index, CancellationToken life);

    ViewController& parentVc_;
    Ref<Node> tabHolder_;
    Ref<TabBarView> tabBarView_;
    std::vector<std::shared_ptr<ITabViewController>> tabViewControllers_;
    int mainIndex_ = 0, shownIndex_ = -1;
    std::vector<Subscription> holderEvents_;
    CancellationSource life_;
};

}  // namespace ui
