#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "metagame/economy/currencies/currency.h"
#include "metagame/economy/rewards/reward.h"

namespace protos {
class DataStoreProductCreation;
}

namespace metagame {

// A product that the server will make for the player when asked: what sells an entry of a season's lane.
struct StoreProductCreationData {
    explicit StoreProductCreationData(const protos::DataStoreProductCreation& message);

    std::string PlayerId;
    std::string IdempotentKey;
    std::vector<Currency> Price;
    std::string Sku;
    std::vector<Reward> Rewards;
    std::string SectionId;
    std::string Type;
    std::string Metadata;  // JSON
    bool IsSupplyLimited = false;
    bool IsTimeLimited = false;
    std::int32_t InitialSupply = 0;
    std::int32_t Supply = 0;
    float DiscountRatio = 0;
    std::int64_t AvailabilityStart = 0;  // seconds since 1970; 0 when not said
    std::int64_t AvailabilityEnd = 0;
};

}  // namespace metagame
