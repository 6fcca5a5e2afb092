/*
 * Shows an item with a use button and passes a click on to the callback given in Setup. The item
 * is kept so that a change in the currencies cache can show it again, through the inherited
 * one-argument Setup; UpdateItem swaps the item and leaves the callback as it was.
 */
#include "ui/screens/popups/items/item_usage_popup_view_controller.h"

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(ItemUsagePopupView, ItemPopupView, useButton)
SCREEN(ItemUsagePopupViewController, "ItemUsagePopupView")

ItemUsagePopupViewController::ItemUsagePopupViewController(ItemUsagePopupView& view, UIContext& context)
    : ItemPopupViewController(view, context) {
    OnClick(view.useButton, &ItemUsagePopupViewController::TryNotifyUseClicked);
    AddCacheObserverCallback(Provider().CurrenciesCache(), [this] { Setup(item_); });
}

void ItemUsagePopupViewController::Setup(std::shared_ptr<metagame::IItem> item, std::function<void()> onUseClick) {
    useClicked_ = std::move(onUseClick);
    UpdateItem(std::move(item));
}

void ItemUsagePopupViewController::UpdateItem(std::shared_ptr<metagame::IItem> item) {
    item_ = std::move(item);
    Setup(item_);
}

void ItemUsagePopupViewController::TryNotifyUseClicked() {
    // A missing item and an amount of 0 both end here with a tip, so the callback runs only while
    // at least 1 is left.
    if (!item_ || item_->Amount() < 1) return Tips().ShowAlertMessageTip("insufficient_resources");
    if (useClicked_) useClicked_();
}

}  // namespace ui
