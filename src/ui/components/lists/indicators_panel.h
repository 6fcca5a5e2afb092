#pragma once

#include <functional>
#include <vector>

#include "ui/components/buttons/basic_button.h"

namespace ui {

using namespace engine;

// One dot of an IndicatorsPanel.
class IndicatorsPanelItem final : public BasicButton {
public:
    Ref<Node> selectedImage, unselectedImage;

    bool IsSelected() const { return selectedImage->ActiveSelf(); }
    void SetSelected(bool isSelected);
};

// The dots below a carousel. A press only asks for a page: the owner shows it and calls SetSelectedIndex. Of many
// pages, only those around the selected one have a dot.
class IndicatorsPanel final : public Widget {
public:
    void Setup(int itemsAmount, bool resetSelectedIndex, std::function<void(int)> onItemClick);
    void SetNumberOfActiveItems(int itemsAmount);
    void SetSelectedIndex(int index, bool shouldNotify = false);

private:
    void ShowDots();

    int count_ = 0, selected_ = 0;
    std::vector<Ref<IndicatorsPanelItem>> items_;
    std::function<void(int)> itemClicked_;
};

}  // namespace ui
