#pragma once

#include "modules/store/product.h"
#include "ui/components/buttons/basic_button.h"
#include "ui/components/lists/list_row.h"
#include "ui/framework/forward.h"

namespace ui {

class AssetSpriteHandler;
class ItemList;
class NotificationBadge;
class PriceButton;

// One product, with its price and marks. It buys nothing itself. DealCard.xml lists what a deal holds,
// KickoffSetShopCard.xml adds its hero, and DiamondShopCard.xml counts a pack of gems.
class ShopCard final : public BasicButton, public ListRow {
public:
    Ref<AssetSpriteHandler> rewardItemImage;
    Ref<PriceButton> price;
    Ref<foundation::SmartText> discountText, vipText;
    Ref<Node> hotContainer, discountContainer, soldOutContainer, vipContainer;
    Ref<NotificationBadge> notificationBadge;
    OptionalRef<foundation::SmartText> limitText, descriptionTopText, descriptionBottomText;
    OptionalRef<ItemList> itemList;
    OptionalRef<AssetSpriteHandler> heroImage;

    void Setup(const modules::store::Product& product, UIContext& context, std::function<void()> onClicked);

private:
    void SetupSingleItem(const modules::store::Product& product, const metagame::ListedItems& items);
    void SetupMultipleItems(const metagame::ListedItems& items, bool isSoldOut, UIContext& context);
};

}  // namespace ui
