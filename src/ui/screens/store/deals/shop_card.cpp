/*
 * Fills a card from one product: picture, price, marks and contents. Which parts appear depends on
 * the product and on the layout, since some elements are optional. The rewards are read once, the
 * VIP points are taken out of them, and the rest goes either to an item list or to two lines of
 * text. Supplies decide whether the card can be tapped and whether it shows a price or the
 * sold-out mark.
 */
#include "ui/screens/store/deals/shop_card.h"

#include <cmath>

#include "engine/views/element.h"
#include "metagame/economy/items/items.h"
#include "metagame/economy/store/product_metadata.h"
#include "metagame/economy/store/store_product.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/buttons/price_button.h"
#include "ui/components/items/item_list.h"
#include "ui/framework/ui_context.h"
#include "ui/screens/store/purchase/price.h"

namespace ui {

ELEMENT(ShopCard, BasicButton, rewardItemImage, price, discountText, vipText, hotContainer, discountContainer,
        soldOutContainer, vipContainer, notificationBadge, limitText, descriptionTopText, descriptionBottomText,
        itemList, heroImage)

void ShopCard::Setup(const metagame::StoreProduct& product, UIContext& context, std::function<void()> onClicked) {
    const bool hasSupplies = metagame::HasSupplies(product);
    IsAbout(product.Id);
    Recycle();
    WhenClicked(*this, std::move(onClicked));
    SetInteractable(hasSupplies);
    Owner().SetName(product.Id);

    rewardItemImage->SetSprite(metagame::ReadMetadata<metagame::ShopCardProductMetadata>(product.Metadata).AssetKey);
    ShowPrice(*price, product, context.Provider());
    price->SetType(metagame::IsFree(product) ? ButtonType::Secondary : ButtonType::Primary);
    price->SetVisible(hasSupplies);
    soldOutContainer->SetActive(!hasSupplies);
    hotContainer->SetActive(metagame::IsHot(product));
    discountContainer->SetActive(product.DiscountRatio > 0);
    // A ratio of 0.25 shows 400 and one of 0.3 shows 333, rounded to the nearest whole number. The
    // check for a positive ratio also keeps the division away from zero.
    if (product.DiscountRatio > 0) discountText->SetKey("shop_card_value", std::lround(100 / product.DiscountRatio));
    if (limitText) ShowLimit(*limitText, product);
    notificationBadge->SetNotificationBadgeType(metagame::BadgeType::IsFreeStoreProduct, product.Id);

    // VIP points come with whatever costs money: a line tells of them, and the tiles are for the goods.
    metagame::ListedItems items = metagame::ProductRewardsToItems(context.Provider(), product);
    // Found before it is erased, because the amount is still needed for the VIP line below.
    // Without VIP points the line is hidden and the goods stay as they are.
    const auto vipPoints = metagame::FindItem(items, metagame::Categories::Profile, "vip_exp");
    std::erase(items, vipPoints);
    vipContainer->SetActive(vipPoints != nullptr);
    if (vipPoints) vipText->SetKey("shop_card_vip_points", vipPoints->Amount());
    // The layout makes the choice: a card with an item list shows all the goods, one without it
    // only counts the first.
    if (itemList)
        SetupMultipleItems(items, !hasSupplies, context);
    else
        SetupSingleItem(product, items);
}

void ShopCard::SetupSingleItem(const metagame::StoreProduct& product, const metagame::ListedItems& items) {
    // An empty list counts as an amount of 0.
    const PackAmounts amounts = SplitBonus(items.empty() ? 0 : items[0]->Amount(), product.DiscountRatio);
    const auto count = [&](const char* sign, std::int64_t amount) {
        // An amount of zero or less gives an empty text, with no sign or name. The first item is
        // read only past this check.
        if (amount <= 0) return std::string();
        return sign + foundation::ToLongNumber(amount, true) + " " +
               foundation::Localize(metagame::GetNameLocalizationKey(*items[0]));
    };
    descriptionTopText->SetText(count("", amounts.Base));
    descriptionBottomText->SetText(count("+", amounts.Bonus));
}

void ShopCard::SetupMultipleItems(const metagame::ListedItems& items, bool isSoldOut, UIContext& context) {
    const ItemViewConfig look = ItemViewConfig::BigAmount | ItemViewConfig::HideNewIcon;
    // A sold-out card still shows what it held, but in grey.
    itemList->Show(items, context.TipShower(), isSoldOut ? look | ItemViewConfig::IsGrayscale : look);
    if (!heroImage) return;
    const metagame::Hero* hero = nullptr;
    for (const auto& item : items) {
        // The first hero wins; later ones are passed over.
        if (!hero) hero = dynamic_cast<const metagame::Hero*>(item.get());
    }
    // Set both ways, so that a card used before for a product with a hero doesn't keep its
    // picture.
    heroImage->SetVisible(hero != nullptr);
    if (hero) heroImage->SetSprite(GetUIBattleAssetKey(*hero));
}

}  // namespace ui
