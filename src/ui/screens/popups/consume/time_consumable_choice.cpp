#include "ui/screens/popups/consume/time_consumable_choice.h"

#include <algorithm>

namespace ui {

TimeConsumableChoice::TimeConsumableChoice(const std::vector<metagame::TimeConsumable>& candidates) {
    for (const metagame::TimeConsumable& item : candidates) {
        if (item.RewardCurrencyTypes().size() == 1 && item.Amount() > 0 && item.Hours() > 0) entries_.push_back({item});
    }
    std::ranges::stable_sort(entries_, {}, [](const Entry& entry) {
        return std::pair<std::string_view, std::int32_t>(entry.RewardType(), -entry.Item.Hours());
    });
}

void TimeConsumableChoice::Cover(std::string_view rewardType, std::int64_t hours) {
    for (Entry& entry : entries_) {
        if (hours < 1 || entry.RewardType() != rewardType) continue;
        const std::int64_t each = entry.Item.Hours();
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
