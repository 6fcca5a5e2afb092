#pragma once

#include <string>

#include "metagame/economy/items/iitem.h"
#include "ui/framework/view_controller.h"

namespace foundation {
class SmartText;
}

namespace ui {

class ItemShelf;

class ItemListPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> headerText;
    Ref<ItemShelf> items;
};

// Some items or heroes, only to be looked at.
class ItemListPopupViewController final : public ViewControllerOf<ItemListPopupView> {
public:
    ItemListPopupViewController(ItemListPopupView& view, UIContext& context);

    // Without the overlay, what lies below isn't darkened once more, and the list stands at the bottom, out of its way.
    void Setup(const std::string& header, bool showOverlay, metagame::ListedItems items);
};

}  // namespace ui
