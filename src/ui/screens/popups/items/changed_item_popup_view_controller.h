/*
 * Declares a popup that sets two items against each other: the view holds the widgets for both
 * sides, and the controller fills them all in one call.
 */
#pragma once

#include <memory>
#include <string>

#include "ui/framework/view_controller.h"

namespace foundation {
class SmartText;
}
namespace metagame {
class IItem;
}

namespace ui {

class ItemView;

class ChangedItemPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> titleText, leftItemNameText, rightItemNameText;
    Ref<ItemView> leftItemView, rightItemView;
};

// What an item was, and what it is now.
class ChangedItemPopupViewController final : public ViewControllerOf<ChangedItemPopupView> {
public:
    using ViewControllerOf::ViewControllerOf;

    // Neither item may be null, or the popup closes instead.
    void Setup(const std::string& title, std::shared_ptr<metagame::IItem> leftItem,
               std::shared_ptr<metagame::IItem> rightItem);
};

}  // namespace ui
