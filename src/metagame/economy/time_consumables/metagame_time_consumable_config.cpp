#include "metagame/economy/time_consumables/metagame_time_consumable_config.h"

#include <algorithm>
#include <cmath>

#include "engine/core/numbers.h"
#include "metagame/framework/config/configuration.h"

namespace metagame {

std::vector<Reward> MetagameTimeConsumableConfig::TimeConsumableConfig::GetRewards(
    std::int64_t itemAmount, const MetagameStagesConfig::StageConfig* stage) const {
    std::vector<Reward> rewards;
    for (const std::string& type : RewardCurrencyTypes) {
        const std::int64_t amount = GetRewardAmount(type, itemAmount, stage);
        if (amount > 0) rewards.emplace_back("currency", type, amount);
    }
    return rewards;
}

std::int64_t MetagameTimeConsumableConfig::TimeConsumableConfig::GetRewardAmount(
    std::string_view currencyType, std::int64_t itemAmount, const MetagameStagesConfig::StageConfig* stage) const {
    if (!stage || std::ranges::find(RewardCurrencyTypes, currencyType) == RewardCurrencyTypes.end()) return 0;
    const auto timer = std::ranges::find(stage->TimerRewards, currencyType, &Reward::Type);
    if (timer == stage->TimerRewards.end() || timer->Cooldown <= 0) return 0;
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
