#pragma once

#include <memory>
#include <string>

#include "ui/framework/view_controller.h"

namespace metagame {
class IItem;
class ListItemGetter;
}  // namespace metagame

namespace ui {

class ItemBoxView;
class ItemUsagePopupViewController;
class StateView;
class TabBarView;

class InventoryView final : public CanvasView {
public:
    Ref<TabBarView> tabBarView;
    Ref<ItemBoxView> itemBoxView;
    Ref<StateView> state;
};

// The player's bag. Pressing something uses it, or tells what it is.
class InventoryViewController final : public ViewControllerOf<InventoryView> {
public:
    InventoryViewController(InventoryView& view, UIContext& context);

private:
    void PresentImplementation() override { Draw(); }

    bool ShowsOnlyGear() const;
    void Draw();
    Task<> Open(std::shared_ptr<metagame::IItem> item);
    // Makes a popup, sets it up with the arguments and shows it.
    template <class Popup, class... Args>
    Task<> ShowPopup(ScreenTask<Popup> made, Args... args);
    Task<> ShowEliteChoiceCard();
    Task<> UseEliteChoiceCard(ItemUsagePopupViewController* usage);

    std::shared_ptr<metagame::ListItemGetter> items_;
};

}  // namespace ui
