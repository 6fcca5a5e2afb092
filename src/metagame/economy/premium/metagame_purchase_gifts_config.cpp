/*
 * Filters the configured purchase gifts by time and instantiates their Configuration here.
 */
#include "metagame/economy/premium/metagame_purchase_gifts_config.h"

#include "metagame/framework/config/configuration.h"

namespace metagame {

MetagamePurchaseGiftsConfig::GiftMap MetagamePurchaseGiftsConfig::GetValidPurchaseGiftConfigMap(
    std::int64_t now) const {
    GiftMap valid;
    for (const auto& [key, gift] : PurchaseGifts) {
        // A gift counts from its start second on, and a disabled one is left out whatever its
        // date.
        if (gift.Enabled && gift.UnixStartDate <= now) valid[key] = gift;
    }
    return valid;
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagamePurchaseGiftsConfig>;
