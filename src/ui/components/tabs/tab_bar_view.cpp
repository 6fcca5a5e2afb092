/*
 * Builds a row of tab buttons and keeps the index of the selected one. The list is reached through
 * Buttons, whose first call turns the PreloadedTabInfo children into buttons, so that these get
 * the lowest indexes. A click, a name or a direct call ends in SelectTab, which asks CanSelectTab,
 * moves the highlight, runs the tab's callback and raises TabSelected last.
 */
#include "ui/components/tabs/tab_bar_view.h"

#include <algorithm>

#include "engine/views/element.h"
#include "engine/views/views.h"

namespace ui {

using namespace engine;

std::vector<TabBarView::TabButton>& TabBarView::Buttons() {
    // The flag is set before the loop, because AddButton asks for the count and so comes back
    // here; otherwise the calls would never end.
    if (!std::exchange(preloaded_, true)) {
        std::vector<PreloadedTabInfo*> infos;
        Owner().CollectInChildren(infos, true);
        for (const PreloadedTabInfo* info : infos) AddPreloadedTab(*info);
    }
    return tabButtons_;
}

void TabBarView::AddButton(const std::string& tabButtonName, SpriteRef iconSprite, metagame::BadgeType badgeType,
                           const std::string& badgeKey, std::function<void()> onSelect,
                           std::function<void()> onDeselect, std::optional<std::uint32_t> clickAudio) {
    // The index that push_back will give this button. The click callback keeps it, so buttons must
    // not be removed or reordered later.
    const int index = ButtonViewsCount();
    Node& node = Views::Current().Create(buttonTemplate, *rootPanel);
    auto* view = node.Get<ITabBarButtonView>();
    if (!view) throw ViewError("'" + buttonTemplate + "' is no tab button");
    view->SetName(tabButtonName);
    view->Setup(tabButtonName, std::move(iconSprite), clickAudio, badgeType, badgeKey,
                [this, index] { SelectTab(index); });
    auto* layout = node.Get<LayoutElement>();
    if (!layout) layout = &node.Add<LayoutElement>();
    layout->SetMinWidth(tabWidth);
    layout->SetPreferredWidth(tabWidth);
    layout->SetFlexibleWidth(1);
    tabButtons_.push_back({view, layout, std::move(onSelect), std::move(onDeselect)});
}

void TabBarView::AddPreloadedTab(const PreloadedTabInfo& info) {
    // Makes a callback that holds its own reference to the container, so it doesn't depend on info
    // once this method has returned.
    const auto shows = [&info](bool shown) {
        return [container = Ref<Node>(info.container), shown] {
            if (container) container->SetActive(shown);
        };
    };
    // Runs the hiding callback at once: the container stays out of sight until its tab is
    // selected.
    shows(false)();
    AddButton(info.text.name, info.icon, info.badgeType, info.badgeKey, shows(true), shows(false),
              info.clickAudio.Value);
}

void TabBarView::SelectTab(int index) {
    if (Buttons().empty()) return;
    // With three tabs, -1 becomes 0 and 7 becomes 2, so CanSelectTab is asked about an index that
    // exists.
    index = std::clamp(index, 0, ButtonViewsCount() - 1);
    if (CanSelectTab && !CanSelectTab(index)) return;
    if (index != selectedTabIndex_) {
        // The old tab's callback runs before the new one's, so two tabs that share a container end
        // with it shown.
        if (selectedTabIndex_ >= 0) DeselectTab(selectedTabIndex_);
        selectedTabIndex_ = index;
        GetButton(index).SetSelected(true);
    }
    // A copy, as the callback may add buttons.
    if (const auto callback = At(index).selectedCallback) callback();
    TabSelected.Raise();
}

void TabBarView::SelectTabByName(std::string_view tabName) {
    if (const int index = IndexOf(tabName); index >= 0) SelectTab(index);
}

// Leaves selectedTabIndex_ alone, so during the callback it still names the old tab; SelectTab
// sets it afterwards.
void TabBarView::DeselectTab(int index) {
    GetButton(index).SetSelected(false);
    if (const auto callback = At(index).deselectedCallback) callback();
}

void TabBarView::ResetSelectedTab() {
    if (selectedTabIndex_ >= 0) GetButton(selectedTabIndex_).SetSelected(false);
    selectedTabIndex_ = -1;
}

std::string TabBarView::SelectedTabName() {
    return selectedTabIndex_ < 0 ? std::string() : GetButton(selectedTabIndex_).Name();
}

std::vector<ITabBarButtonView*> TabBarView::GetButtons() {
    std::vector<ITabBarButtonView*> views;
    for (const TabButton& button : Buttons()) views.push_back(button.view);
    return views;
}

ITabBarButtonView* TabBarView::GetButtonByName(std::string_view name) {
    const int index = IndexOf(name);
    return index < 0 ? nullptr : &GetButton(index);
}

// With duplicate names the first button wins.
int TabBarView::IndexOf(std::string_view name) {
    for (int index = 0; index < ButtonViewsCount(); ++index) {
        if (GetButton(index).Name() == name) return index;
    }
    return -1;
}

ELEMENT(PreloadedTabInfo, Component, text, icon, clickAudio, badgeType, badgeKey, container)
ELEMENT(TabBarView, Widget, rootPanel, buttonTemplate, tabWidth, OnTabSelected)

}  // namespace ui
