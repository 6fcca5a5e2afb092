#pragma once

#include <functional>
#include <memory>

#include "ui/framework/factory/screen_roles.h"
#include "ui/framework/view_controller.h"

namespace ui {

class GearDetailsView;
class ItemDetailsView;

class ItemPopupView : public CanvasView {
public:
    // One of the two is seen.
    Ref<ItemDetailsView> itemDetailsView;
    Ref<GearDetailsView> gearDetailsView;
};

// Tells what an item is. The popups that use or sell one build on it.
class ItemPopupViewController : public ViewControllerOf<ItemPopupView>, public IItemPopup {
public:
    ItemPopupViewController(ItemPopupView& view, UIContext& context);

    void Setup(std::shared_ptr<metagame::IItem> item) override;
    // After Setup.
    void SetupGearSearchButton(std::function<void()> onSearchClicked);

private:
    std::int64_t GetOwnedAmount(const metagame::IItem& item) const;

    std::shared_ptr<metagame::IItem> item_;
};

}  // namespace ui
