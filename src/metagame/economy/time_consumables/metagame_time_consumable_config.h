#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/economy/rewards/reward.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace metagame {

// Items that pay out hours of idle rewards at once.
struct MetagameTimeConsumableConfig {
    struct TimeConsumableConfig {
        // What so many of them pay while the player is at that stage. A currency that the stage doesn't bring is left
        // out.
        std::vector<Reward> GetRewards(std::int64_t itemAmount, const MetagameStagesConfig::StageConfig* stage) const;
        std::int64_t GetRewardAmount(std::string_view currencyType, std::int64_t itemAmount,
                                     const MetagameStagesConfig::StageConfig* stage) const;

        std::string Id;
        std::int32_t Hours = 0;
        std::vector<std::string> RewardCurrencyTypes;
        std::int64_t Limit = 0;
        FIELDS(Id, Hours, RewardCurrencyTypes, Limit)
    };

    // Null when there is none of that type.
    const TimeConsumableConfig* GetTimeConsumableConfig(std::string_view itemType) const;

    std::vector<TimeConsumableConfig> Items;
    FIELDS(Items)
};

}  // namespace metagame
