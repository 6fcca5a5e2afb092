/*
 * Puts a product's price and remaining supply on the screen, and splits an advertised bonus off an
 * amount.
 */
#include "ui/screens/store/purchase/price.h"

#include <algorithm>
#include <cmath>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/items/items.h"
#include "metagame/economy/store/store_product.h"
#include "metagame/framework/metagame_provider.h"
#include "ui/components/buttons/price_button.h"

namespace ui {

void ShowPrice(PriceButton& button, const modules::store::Product& product, metagame::MetagameProvider& provider) {
    const std::vector<metagame::Currency> price = metagame::GetPriceCurrencies(product);
    // The icon form has room for one currency, so real money, an empty price and a mix of
    // currencies all go out as text.
    if (product.IsIap() || price.size() != 1) return button.SetPriceText(metagame::GetPriceIap(product));
    button.SetPrice(metagame::GetUIAssetKey(price[0]), price[0].Amount(),
                    provider.CurrenciesCache().GetCurrencyAmount(price[0].Type()));
}

void ShowLimit(foundation::SmartText& label, const modules::store::Product& product) {
    label.SetText(product.IsSupplyLimited ? foundation::Localize("limit_n", product.Supply) : "");
}

// Base is what remains after rounding, so both parts add up to the amount: 1000 at 0.2 gives 800
// and 200. A ratio above 1 counts as 1 and makes all of it bonus.
PackAmounts SplitBonus(std::int64_t amount, float discountRatio) {
    // A ratio below 0 only marks the pack as hot.
    const std::int64_t bonus = std::llround(static_cast<double>(amount) * std::clamp(discountRatio, 0.0f, 1.0f));
    return {amount - bonus, bonus};
}

}  // namespace ui
