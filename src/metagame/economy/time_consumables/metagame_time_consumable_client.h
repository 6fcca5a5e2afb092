#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "metagame/economy/rewards/rewarding_client.h"

namespace metagame {

class MetagameTimeConsumableClient final : public RewardingClient {
public:
    using RewardingClient::RewardingClient;

    // Gives what they pay at once.
    RewardsOutput ConsumeItem(const std::string& itemType, std::int64_t amount, SuccessCallback success,
                              FailureCallback failure);
    // Several kinds in one go; amounts stand beside their types.
    RewardsOutput ConsumeMultipleItems(const std::vector<std::string>& itemTypes,
                                       const std::vector<std::int64_t>& amounts, SuccessCallback success,
                                       FailureCallback failure);

private:
    std::vector<std::int64_t> GetAmounts(const std::vector<std::string>& currencyTypes) const;
};

}  // namespace metagame
