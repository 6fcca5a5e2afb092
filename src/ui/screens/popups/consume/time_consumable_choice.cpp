/*
 * Turns a missing amount of a currency into hours of idle income, and spreads such hours over the
 * held time consumables. The constructor filters and sorts the candidates, and Cover relies on
 * that order to reach the longest ones first in a single pass.
 */
#include "ui/screens/popups/consume/time_consumable_choice.h"

#include <algorithm>
#include <cmath>

namespace ui {

std::int64_t GetHoursToAmount(const metagame::MetagameStagesConfig::StageConfig* stage, std::string_view rewardType,
                              std::int64_t rewardAmount) {
    const auto* income = stage ? stage->GetTimerRewardByType(rewardType) : nullptr;
    if (!income || income->Cooldown <= 0 || income->Amount <= 0) return 0;
    // A Cooldown of 60 seconds with an Amount of 5 makes 300 an hour, so 1000 take 3.33 hours,
    // rounded up to 4.
    const float perHour = 3600.0f / static_cast<float>(income->Cooldown) * static_cast<float>(income->Amount);
    return std::llround(std::ceil(static_cast<float>(rewardAmount) / perHour));
}

TimeConsumableChoice::TimeConsumableChoice(const std::vector<metagame::TimeConsumable>& candidates) {
    for (const metagame::TimeConsumable& item : candidates) {
        if (item.RewardCurrencyTypes().size() == 1 && item.Amount() > 0 && item.Hours() > 0) entries_.push_back({item});
    }
    std::ranges::stable_sort(entries_, {}, [](const Entry& entry) {
        // The minus sign puts longer items first in an ascending sort.
        return std::pair<std::string_view, std::int32_t>(entry.RewardType(), -entry.Item.Hours());
    });
}

void TimeConsumableChoice::Cover(std::string_view rewardType, std::int64_t hours) {
    for (Entry& entry : entries_) {
        if (hours < 1 || entry.RewardType() != rewardType) continue;
        const std::int64_t each = entry.Item.Hours();
        // Rounds up, then stops at what is left: 10 hours ask for two items of 8, and if one is
        // held, 2 hours remain for shorter ones. Rounding up can take the hours below zero, which
        // ends the choosing.
        const std::int64_t count = std::min((hours + each - 1) / each, entry.Item.Amount() - entry.ConsumeAmount);
        entry.ConsumeAmount += count;
        hours -= each * count;
    }
}

void TimeConsumableChoice::Change(std::size_t index, std::int64_t by) {
    Entry& entry = entries_.at(index);
    entry.ConsumeAmount = std::clamp<std::int64_t>(entry.ConsumeAmount + by, 0, entry.Item.Amount());
}

}  // namespace ui
