#pragma once

#include <optional>
#include <string>
#include <vector>

#include "metagame/economy/currencies/currency.h"
#include "metagame/economy/time_consumables/metagame_time_consumable_config.h"

namespace metagame {

// What the player held of a time consumable when asked; it doesn't follow later changes.
class TimeConsumable final : public Currency {
public:
    using TimeConsumableConfig = MetagameTimeConsumableConfig::TimeConsumableConfig;

    // Without a configuration it is of 0 hours and pays nothing.
    TimeConsumable(const Currency& held, const TimeConsumableConfig* config)
        : Currency(held.Type(), held.Amount()), config_(config ? *config : TimeConsumableConfig()) {}
    std::shared_ptr<IItem> Clone() const override { return std::make_shared<TimeConsumable>(*this); }

    const TimeConsumableConfig& Config() const { return config_; }
    std::int32_t Hours() const { return config_.Hours; }
    const std::vector<std::string>& RewardCurrencyTypes() const { return config_.RewardCurrencyTypes; }
    std::int64_t Limit() const { return config_.Limit; }
    std::string GetLocalizedTitle() const;

private:
    TimeConsumableConfig config_;
};

}  // namespace metagame
