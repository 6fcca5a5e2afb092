#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/ui/layout_group.h"
#include "engine/ui/optional_ref.h"
#include "engine/ui/strings.h"
#include "engine/ui/view_event.h"
#include "foundation/audio/event_ref.h"
#include "foundation/audio/events.h"
#include "ui/components/badges/notification_badge.h"
#include "ui/components/tabs/i_tab_bar_button_view.h"

namespace ui {

// A tab that a view file gives its row: <Tab text="btn_gear" icon="iconSword" container="gearPanel"/>
class PreloadedTabInfo final : public engine::Component {
public:
    engine::TextKey text;
    engine::SpriteRef icon;
    foundation::EventRef clickAudio{foundation::EVENTS::PLAY_SFX_TAB_TAP};
    metagame::BadgeType badgeType = metagame::BadgeType::None;
    std::string badgeKey;
    engine::OptionalRef<engine::Node> container;  // seen while the tab is selected
};

// A row of tab buttons, of which one is selected. A TabBar drives it; a screen that only switches between parts of its
// own view uses it alone and selects the first tab itself.
class TabBarView : public engine::Widget {
public:
    engine::Ref<engine::Node> rootPanel;
    std::string buttonTemplate;  // the view file that buttons are made from
    float tabWidth = 0;          // 0: the buttons share the row

    // Keeps a tab from being selected by answering false.
    std::function<bool(int index)> CanSelectTab;
    engine::ViewEvent<> TabSelected;

    void AddButton(const std::string& tabButtonName, engine::SpriteRef iconSprite = {},
                   metagame::BadgeType badgeType = metagame::BadgeType::None, const std::string& badgeKey = {},
                   std::function<void()> onSelect = {}, std::function<void()> onDeselect = {},
                   std::optional<std::uint32_t> clickAudio = foundation::EVENTS::PLAY_SFX_TAB_TAP);
    void AddPreloadedTab(const PreloadedTabInfo& info);

    // The selected tab's callback and TabSelected come also when it was selected before.
    void SelectTab(int index);
    void SelectTabByName(std::string_view tabName);
    void DeselectTab(int index);
    // No tab is selected any more; nobody is told.
    void ResetSelectedTab();

    int ButtonViewsCount() { return static_cast<int>(Buttons().size()); }
    int SelectedTabIndex() const { return selectedTabIndex_; }
    // Empty without a selection.
    std::string SelectedTabName();
    ITabBarButtonView& GetButton(int index) { return *At(index).view; }
    engine::LayoutElement& GetButtonLayout(int index) { return *At(index).layout; }
    std::vector<ITabBarButtonView*> GetButtons();
    // Null when no button has the name.
    ITabBarButtonView* GetButtonByName(std::string_view name);
    bool HasButtonByName(std::string_view name) { return IndexOf(name) >= 0; }

    // For view files.
    engine::ViewEvent<>& OnTabSelected() { return TabSelected; }
    void OnCreated() override { Buttons(); }

private:
    struct TabButton {
        ITabBarButtonView* view;
        engine::LayoutElement* layout;
        std::function<void()> selectedCallback, deselectedCallback;
    };

    // The view file's tabs come first, also when a screen adds its own before it is shown.
    std::vector<TabButton>& Buttons();
    TabButton& At(int index) { return Buttons().at(static_cast<std::size_t>(index)); }
    int IndexOf(std::string_view name);

    std::vector<TabButton> tabButtons_;
    int selectedTabIndex_ = -1;
    bool preloaded_ = false;
};

}  // namespace ui
