#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "metagame/economy/rewards/reward.h"

namespace metagame {

// Gifts for those who buy in the store.
struct MetagamePurchaseGiftsConfig {
    struct PurchaseGiftConfig {
        bool Enabled = false;
        float Price = 0;
        std::string PriceSku;  // whose price the gift's tab shows
        std::int64_t UnixStartDate = 0;
        std::int32_t PurchasesToUnlock = 0;
        std::string TabTitle;
        std::vector<Reward> Rewards;
        FIELDS(Enabled, Price, PriceSku, UnixStartDate, PurchasesToUnlock, TabTitle, Rewards)
    };
    using GiftMap = base::OrderedMap<std::string, PurchaseGiftConfig>;

    // Those that are offered at that time.
    GiftMap GetValidPurchaseGiftConfigMap(std::int64_t now) const;

    GiftMap PurchaseGifts;
    FIELDS(PurchaseGifts)
};

}  // namespace metagame
