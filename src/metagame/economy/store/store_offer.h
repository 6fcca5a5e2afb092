#pragma once

#include <cstdint>
#include <limits>
#include <string>

#include "metagame/economy/currencies/currency.h"
#include "metagame/economy/store/metagame_store_config.h"

namespace protos {
class DataStoreOffer;
}

namespace metagame {

// A section of the store whose products are renewed from time to time, or now for a price.
struct StoreOffer {
    explicit StoreOffer(std::string offerId) : OfferId(std::move(offerId)) {}
    // The configuration may lack the offer, which then can't be renewed for a price.
    StoreOffer(const protos::DataStoreOffer& message, const MetagameStoreConfig& config);
    void SaveTo(protos::DataStoreOffer& message) const;

    bool HasResetCost() const { return Config.HasResetCost() && !Config.ResetCostAmounts.empty(); }
    // What the next renewal costs; more each time until the offer renews itself. Only where there is a cost.
    Currency GetResetCost(std::int64_t now) const;
    void CountReset(std::int64_t now, std::int64_t sameDayMidnight);

    std::string OfferId;  // also the section's id
    std::int32_t ResetCount = 0;
    std::int64_t UnixRefreshAt = std::numeric_limits<std::int64_t>::max();
    MetagameStoreConfig::StoreOfferConfig Config;
};

}  // namespace metagame
