#include "ui/components/input/list_sort_options.h"

#include "engine/views/element.h"

namespace ui {

using namespace engine;

std::vector<ListSortOptionsItem*> ListSortOptions::Items() const {
    std::vector<ListSortOptionsItem*> items;
    optionListGroup->CollectInChildren(items, true);
    return items;
}

void ListSortOptions::OnCreated() {
    int index = 0;
    for (ListSortOptionsItem* item : Items()) {
        item->OnClick().Bind([this, item, index] {
            SetActiveOption(index);
            item->OnChosen().Raise();
        });
        ++index;
    }
    SetActiveOption(activeOption_);
}

void ListSortOptions::SetActiveOption(int index) {
    activeOption_ = index;
    int at = 0;
    for (ListSortOptionsItem* item : Items()) {
        item->SetSelected(at++ == index);
        if (item->IsSelected() && item->image->GetSprite()) sortButton->SetIcon(item->image->GetSprite());
    }
    Open(false);
}

void ListSortOptions::Open(bool open) {
    optionListGroup->SetActive(open);
    sortButton->SetSelected(open);
}

ELEMENT(ListSortOptionsItem, SmartButton, OnChosen)
ELEMENT(ListSortOptions, Widget, sortButton, optionListGroup, OnToggle)

}  // namespace ui
