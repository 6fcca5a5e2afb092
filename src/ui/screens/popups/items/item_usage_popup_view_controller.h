#pragma once

#include "ui/screens/popups/items/item_popup_view_controller.h"

namespace ui {

class SmartButton;

class ItemUsagePopupView final : public ItemPopupView {
public:
    Ref<SmartButton> useButton;
};

// An item with a button to use it. What that does is the caller's business, and so is closing.
class ItemUsagePopupViewController final : public ItemPopupViewController {
public:
    using ViewType = ItemUsagePopupView;
    using ItemPopupViewController::Setup;

    ItemUsagePopupViewController(ItemUsagePopupView& view, UIContext& context);

    void Setup(std::shared_ptr<metagame::IItem> item, std::function<void()> onUseClick);
    void UpdateItem(std::shared_ptr<metagame::IItem> item);

private:
    void TryNotifyUseClicked();

    std::shared_ptr<metagame::IItem> item_;
    std::function<void()> useClicked_;
};

}  // namespace ui
