/*
 * Shows either a reward or the empty look, depending on whether there is an item.
 */
#include "ui/screens/store/contextual/deal_slot_button.h"

#include "engine/views/element.h"
#include "ui/components/items/item_view.h"

namespace ui {

ELEMENT(DealSlotButton, BasicButton, itemView, emptyLook, swapMark)

void DealSlotButton::SetStateToGear(std::shared_ptr<metagame::IItem> item, bool canSwap) {
    emptyLook->SetActive(!item);
    swapMark->SetActive(canSwap);
    // Has to test the item before the next line moves it away.
    itemView->SetVisible(item != nullptr);
    itemView->Setup(std::move(item), {}, {}, ItemViewConfig::HideNewIcon);
}

}  // namespace ui
