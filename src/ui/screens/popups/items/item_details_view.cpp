/*
 * Fills a panel with an item's picture, its texts and the amount owned. Setup sets everything,
 * while ShowOwned can be called alone later to renew the amount.
 */
#include "ui/screens/popups/items/item_details_view.h"

#include "engine/views/element.h"
#include "foundation/localization/localization_extensions.h"
#include "foundation/ui/smart_text.h"
#include "metagame/economy/items/items.h"
#include "ui/components/items/item_view.h"

namespace ui {

ELEMENT(ItemDetailsView, Widget, itemView, nameText, categoryText, ownedText, descriptionText)

void ItemDetailsView::Setup(std::shared_ptr<metagame::IItem> item, std::int64_t ownedAmount) const {
    // The item must not be null. Its keys are read before the pointer is moved into the item view.
    nameText->SetKey(metagame::GetNameLocalizationKey(*item));
    categoryText->SetKey(metagame::GetDisplayTypeLocalizationKey(*item));
    descriptionText->SetKey(metagame::GetDescriptionLocalizationKey(*item));
    ShowOwned(ownedAmount);
    itemView->Setup(std::move(item), {}, {}, ItemViewConfig::HideNewIcon);
    itemView->SetInteractable(false);
}

void ItemDetailsView::ShowOwned(std::int64_t amount) const {
    ownedText->SetText(foundation::ToShortNumber(amount));
}

}  // namespace ui
