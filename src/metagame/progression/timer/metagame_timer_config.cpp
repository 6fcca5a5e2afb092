/*
 * Answers what fast rewards cost, how many a day allows, when the day's count resets and how long
 * idle rewards gather. The overloads that take a provider only fetch the VIP configuration and
 * experience for those that do the work, which lets code without a provider use the same rules.
 */
#include "metagame/progression/timer/metagame_timer_config.h"

#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/framework/config/configuration.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"

namespace metagame {

std::int32_t MetagameTimerConfig::TimerFastRewardsConfig::GetCost(std::int32_t index) const {
    if (Cost.empty()) return 0;
    const auto last = static_cast<std::int32_t>(Cost.size()) - 1;
    // With costs 50 and 100, index 5 gives 100 and a negative index gives 50.
    return Cost[static_cast<std::size_t>(std::clamp(index, 0, last))];
}

std::int32_t MetagameTimerConfig::TimerFastRewardsConfig::UsesWithVIP(const MetagameProvider& provider) const {
    return UsesWithVIP(provider.ConfigCache().VIPConfig(), provider.PlayerCache().VIPExp());
}

std::int32_t MetagameTimerConfig::TimerFastRewardsConfig::UsesWithVIP(const MetagameVIPConfig& vip,
                                                                      std::int64_t vipExp) {
    // One use is there for everybody; the VIP value comes on top.
    return vip.GetVIPValue("vip_fast_reward", vipExp) + 1;
}

std::int64_t MetagameTimerConfig::TimerFastRewardsConfig::NextReset(std::int64_t now) const {
    // Shifting by Reset makes the day begin at the reset. With Reset 3600, half past midnight
    // still belongs to the day before and gives 01:00 today; 01:00 itself gives 01:00 tomorrow.
    return foundation::SafeClock::Midnight(now - Reset) + foundation::SecondsPerDay + Reset;
}

std::int64_t MetagameTimerConfig::MaxRewardsWithVIP(const MetagameProvider& provider) const {
    return MaxRewardsWithVIP(provider.ConfigCache().VIPConfig(), provider.PlayerCache().VIPExp());
}

std::int64_t MetagameTimerConfig::MaxRewardsWithVIP(const MetagameVIPConfig& vip, std::int64_t vipExp) const {
    // The VIP value is in hours: 28800 seconds and 2 make 36000. It is widened before multiplying,
    // so that the product is worked out in 64 bits.
    return maxRewards + std::int64_t{vip.GetVIPValue("vip_oxi_total", vipExp)} * 3600;
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameTimerConfig>;
