/*
 * Keeps a row of dots that only grows, and shows a window of them around the selected page. Setup
 * stores the handler, adjusts the number of dots and may select page 0. Changes of number and of
 * selection both end in ShowDots, which alone decides what is visible.
 */
#include "ui/components/lists/indicators_panel.h"

#include <algorithm>

#include "engine/views/element.h"
#include "engine/views/views.h"

namespace ui {

void IndicatorsPanelItem::SetSelected(bool isSelected) {
    selectedImage->SetActive(isSelected);
    unselectedImage->SetActive(!isSelected);
}

void IndicatorsPanel::Setup(int itemsAmount, bool resetSelectedIndex, std::function<void(int)> onItemClick) {
    itemClicked_ = std::move(onItemClick);
    SetNumberOfActiveItems(itemsAmount);
    if (resetSelectedIndex) SetSelectedIndex(0);
}

void IndicatorsPanel::SetNumberOfActiveItems(int itemsAmount) {
    for (auto index = static_cast<int>(items_.size()); index < itemsAmount; ++index) {
        auto& dot = Views::Current().Create<IndicatorsPanelItem>(Owner());
        // The handler is read at the press, so older dots use the one from the latest Setup.
        dot.OnClick().Bind([this, &dot, index] {
            if (!dot.IsSelected() && itemClicked_) itemClicked_(index);
        });
        items_.emplace_back(&dot);
    }
    count_ = itemsAmount;
    ShowDots();
}

void IndicatorsPanel::ShowDots() {
    constexpr int MostDots = 6;
    // With 10 pages and 4 selected, min(1, 4) gives dots 1 to 6; with 9 selected, min(6, 4) gives
    // 4 to 9. Three pages give -3, which becomes 0.
    const int first = std::max(0, std::min(selected_ - MostDots / 2, count_ - MostDots));
    const int end = std::min(count_, first + MostDots);
    for (int index = 0; const auto& dot : items_) {
        dot->SetVisible(index >= first && index < end);
        ++index;
    }
}

void IndicatorsPanel::SetSelectedIndex(int index, bool shouldNotify) {
    for (int other = 0; const auto& dot : items_) dot->SetSelected(other++ == index);
    selected_ = index;
    ShowDots();
    if (shouldNotify && itemClicked_) itemClicked_(index);
}

ELEMENT(IndicatorsPanelItem, BasicButton, selectedImage, unselectedImage)
ELEMENT(IndicatorsPanel, Widget)

}  // namespace ui
