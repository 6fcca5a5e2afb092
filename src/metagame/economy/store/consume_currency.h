#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "metagame/economy/currencies/currency.h"
#include "metagame/economy/rewards/reward.h"

namespace protos {
class ConsumeCurrencyArgs;
}

namespace metagame {

struct MetagameStoreConfig;

// What a currency that opens into rewards of the player's choice costs and gives.
struct ConsumedCurrency {
    // Nothing when the currency can't be opened, an option doesn't exist or is asked for less than once, or the balance
    // doesn't cover them all.
    static std::optional<ConsumedCurrency> Get(const protos::ConsumeCurrencyArgs& args,
                                               const MetagameStoreConfig& config, std::int64_t balance);

    Currency SpendCurrency;
    std::vector<Reward> Rewards;
};

}  // namespace metagame
