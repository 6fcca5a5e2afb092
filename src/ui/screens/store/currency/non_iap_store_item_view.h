#pragma once

#include "modules/store/product.h"
#include "ui/components/buttons/basic_button.h"
#include "ui/components/lists/list_row.h"
#include "ui/framework/forward.h"

namespace ui {

class AssetSpriteHandler;
class ItemView;

// A product on a shelf, over its price tag.
class NonIapStoreItemView final : public BasicButton, public ListRow {
public:
    Ref<ItemView> itemView;
    Ref<AssetSpriteHandler> currencyImage;
    Ref<foundation::SmartText> priceText, discountText;
    Ref<Node> priceContainer, discountContainer, soldOutContainer, notificationImage;

    // The product has to hold something. One that is sold out takes no taps.
    void Setup(const modules::store::Product& product, bool hasNotification, metagame::MetagameProvider& provider,
               std::function<void()> onClicked);
};

}  // namespace ui
