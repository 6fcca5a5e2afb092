/*
 * Works out what a time consumable pays: the idle income that a stage brings over the item's
 * hours, handed out at once. GetRewards asks GetRewardAmount for each listed currency that the
 * stage has a running timer for. Both go through FindTimer, so they agree on which currencies
 * count.
 */
#include "metagame/economy/time_consumables/metagame_time_consumable_config.h"

#include <algorithm>
#include <cmath>

#include "engine/core/numbers.h"
#include "metagame/framework/config/configuration.h"

namespace metagame {

namespace {

// What players earn of a currency while they are away; null when the stage doesn't bring it.
const MetagameStagesConfig::TimerRewardConfig* FindTimer(std::string_view currencyType,
                                                         const MetagameStagesConfig::StageConfig* stage) {
    if (!stage) return nullptr;
    const auto timer = std::ranges::find(stage->TimerRewards, currencyType, &Reward::Type);
    // A cooldown of 0 or less counts as no timer, which keeps GetRewardAmount from dividing by
    // zero.
    return timer == stage->TimerRewards.end() || timer->Cooldown <= 0 ? nullptr : &*timer;
}

}  // namespace

std::vector<Reward> MetagameTimeConsumableConfig::TimeConsumableConfig::GetRewards(
    std::int64_t itemAmount, const MetagameStagesConfig::StageConfig* stage) const {
    std::vector<Reward> rewards;
    for (const std::string& type : RewardCurrencyTypes) {
        // A currency with a timer is listed even if its amount rounds down to 0.
        if (FindTimer(type, stage))
            rewards.emplace_back(Categories::Currency, type, GetRewardAmount(type, itemAmount, stage));
    }
    return rewards;
}

std::int64_t MetagameTimeConsumableConfig::TimeConsumableConfig::GetRewardAmount(
    std::string_view currencyType, std::int64_t itemAmount, const MetagameStagesConfig::StageConfig* stage) const {
    const auto* timer = FindTimer(currencyType, stage);
    if (!timer || std::ranges::find(RewardCurrencyTypes, currencyType) == RewardCurrencyTypes.end()) return 0;
    // Cooldown is in seconds. With a cooldown of 7200, an amount of 1 and 1 hour, three items give
    // 0.5 * 1 * 1 * 3 = 1.5, so 1 is paid. Rounding down waits until the end; done per item it
    // would pay 0.
    const float perHour = 3600.0f / static_cast<float>(timer->Cooldown);
    const float amount =
        perHour * static_cast<float>(timer->Amount) * static_cast<float>(Hours) * static_cast<float>(itemAmount);
    return engine::ToInt64(std::floor(amount));
}

const MetagameTimeConsumableConfig::TimeConsumableConfig* MetagameTimeConsumableConfig::GetTimeConsumableConfig(
    std::string_view itemType) const {
    const auto item = std::ranges::find(Items, itemType, &TimeConsumableConfig::Id);
    return item == Items.end() ? nullptr : &*item;
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameTimeConsumableConfig>;
