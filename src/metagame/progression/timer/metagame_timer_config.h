#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "base/record.h"

namespace metagame {

class MetagameProvider;
struct MetagameVIPConfig;

// The rules of the rewards that gather with time.
struct MetagameTimerConfig {
    struct TimerFastRewardsConfig {
        // In hard currency, of the first, second… of a day; the last price repeats.
        std::int32_t GetCost(std::int32_t index) const;
        // How many there are in a day.
        std::int32_t UsesWithVIP(const MetagameProvider& provider) const;
        static std::int32_t UsesWithVIP(const MetagameVIPConfig& vip, std::int64_t vipExp);
        // When the count begins anew: the first such moment after now.
        std::int64_t NextReset(std::int64_t now) const;

        std::vector<std::int32_t> Cost;
        std::int32_t Reset = 0;  // seconds after midnight
        FIELDS(Cost, Reset)
    };

    // Seconds for which rewards gather.
    std::int64_t MaxRewardsWithVIP(const MetagameProvider& provider) const;
    std::int64_t MaxRewardsWithVIP(const MetagameVIPConfig& vip, std::int64_t vipExp) const;
    // Everybody is in the group that sees the newer screens.
    std::int32_t GetABTestGroup(const std::string& /*playerId*/) const { return 1; }

    std::vector<base::OrderedMap<std::string, float>> Rewards;
    TimerFastRewardsConfig FastRewards;
    std::vector<std::int64_t> RewardsSteps;
    std::int32_t FastRewardsDuration = 0;  // seconds that one of them is worth
    bool IsABTestOn = false;
    std::int64_t maxRewards = 0;
    FIELDS(Rewards, FastRewards, RewardsSteps, FastRewardsDuration, IsABTestOn, maxRewards)
};

}  // namespace metagame
