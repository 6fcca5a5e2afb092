#pragma once

#include <string>
#include <vector>

#include "metagame/economy/rewards/reward.h"
#include "modules/store/product.h"

namespace protos {
class DataStoreProductCreation;
}

namespace metagame {

// A product that the server will make for the player when asked: what sells an entry of a season's lane. Until then it
// has no id.
struct StoreProductCreationData : modules::store::Product {
    explicit StoreProductCreationData(const protos::DataStoreProductCreation& message);

    std::string PlayerId;
    std::string IdempotentKey;
    std::vector<Reward> Rewards;
};

}  // namespace metagame
