#pragma once

#include <vector>

#include "ui/components/buttons/smart_button.h"

namespace ui {

// One order of a list. <ListSortOptionsItem text="sort_level" icon="iconArrowUp" onChosen="OnSortByLevel"/>
class ListSortOptionsItem final : public SmartButton {
public:
    // When the player chooses this order, also if the list has it: what has changed since is sorted in.
    engine::ViewEvent<>& OnChosen() { return chosen_; }

private:
    engine::ViewEvent<> chosen_;
};

// A button that shows by what a list is sorted, and drops down the items that stand in it. The first one is active.
class ListSortOptions final : public engine::Widget {
public:
    engine::Ref<SmartButton> sortButton;
    engine::Ref<engine::Node> optionListGroup;

    int ActiveOption() const { return activeOption_; }
    // Closes the list; tells nobody.
    void SetActiveOption(int index);

    void OnToggle() { Open(!optionListGroup->ActiveSelf()); }
    void OnCreated() override;

private:
    std::vector<ListSortOptionsItem*> Items() const;
    void Open(bool open);

    int activeOption_ = 0;
};

}  // namespace ui
