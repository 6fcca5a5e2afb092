#pragma once

#include <optional>
#include <vector>

#include "metagame/economy/rewards/reward.h"
#include "metagame/economy/store/product_metadata.h"
#include "modules/store/product.h"

namespace protos {
class CustomizeBundleArgs;
}

namespace metagame {

// What a deal holds and costs once the player has chosen.
struct CustomBundle {
    // Nothing when the deal doesn't offer that choice.
    static std::optional<CustomBundle> Get(const ContextualDealMetadata& deal, const protos::CustomizeBundleArgs& args);

    std::vector<Reward> Rewards;
    std::optional<modules::store::Price> Price;  // only where there are several to choose from
};

}  // namespace metagame
