/*
 * Fills one cell of a shelf with a product's first reward, its price and its marks. Whether
 * supplies are left decides most of the look: without them the item turns grey, the price,
 * discount and notification go, and the sold-out sign appears. Each of these is set both ways, so
 * the same cell can be filled again for another product.
 */
#include "ui/screens/store/currency/non_iap_store_item_view.h"

#include <cmath>

#include "engine/views/element.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/items/items.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/store/store_product.h"
#include "metagame/framework/metagame_provider.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/items/item_view.h"
#include "ui/components/theme_color.h"

namespace ui {

ELEMENT(NonIapStoreItemView, BasicButton, itemView, currencyImage, priceText, discountText, priceContainer,
        discountContainer, soldOutContainer, notificationImage)

void NonIapStoreItemView::Setup(const metagame::StoreProduct& product, bool hasNotification,
                                metagame::MetagameProvider& provider, std::function<void()> onClicked) {
    const bool available = metagame::HasSupplies(product);
    IsAbout(product.Id);
    Recycle();
    WhenClicked(*this, std::move(onClicked));
    SetInteractable(available);
    Owner().SetName(product.Id);

    const ItemViewConfig soldOut = ItemViewConfig::IsGrayscale | ItemViewConfig::HideAmount;
    // The list must not be empty, as front() has nothing to return then. The store's tab drops
    // such products beforehand.
    itemView->Setup(metagame::RewardEnricher(provider).ToItem(metagame::GetRewards(product).front()), {}, {},
                    ItemViewConfig::HideNewIcon | (available ? ItemViewConfig::None : soldOut));
    soldOutContainer->SetActive(!available);
    notificationImage->SetActive(available && hasNotification);
    discountContainer->SetActive(available && product.DiscountRatio > 0 && product.SectionId != "disband_store");
    // The ratio is a fraction, so 0.3 shows as 30. Rounding matters, since a result just short of
    // 29 would otherwise be cut to 28.
    discountText->SetKey("store_discount", std::lround(product.DiscountRatio * 100));

    const std::vector<metagame::Currency> price = metagame::GetPriceCurrencies(product);
    const bool canPay = provider.CurrenciesCache().HasEnoughCurrencies(price);
    priceContainer->SetActive(available);
    currencyImage->SetVisible(!price.empty());
    if (!price.empty()) currencyImage->SetSprite(metagame::GetUIAssetKey(price[0]));
    // Without a currency price the text of the IAP price stands alone. Otherwise only the first
    // currency is shown, though canPay looks at the whole list.
    priceText->SetText(price.empty() ? foundation::Localize(metagame::GetPriceIap(product))
                                     : foundation::ToLongNumber(price[0].Amount(), true));
    // The colour is only a hint: a product that is too dear can still be tapped, as that depends
    // on supplies alone.
    priceText->SetColor(canPay ? Color{1, 1, 1, 1} : ThemeColor("badLight"));
}

}  // namespace ui
