#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "metagame/economy/time_consumables/time_consumable.h"

namespace ui {

// The hours of idle rewards that yield so much at a stage; 0 for what doesn't gather there.
std::int64_t GetHoursToAmount(const metagame::MetagameStagesConfig::StageConfig* stage, std::string_view rewardType,
                              std::int64_t rewardAmount);

// Which time consumables to use up for a price that the player can't pay.
class TimeConsumableChoice {
public:
    struct Entry {
        metagame::TimeConsumable Item;
        std::int64_t ConsumeAmount = 0;

        const std::string& RewardType() const { return Item.RewardCurrencyTypes().front(); }
    };

    TimeConsumableChoice() = default;
    // Offers those that are held and yield one currency: by currency, the longest first. None is chosen yet.
    explicit TimeConsumableChoice(const std::vector<metagame::TimeConsumable>& candidates);

    const std::vector<Entry>& Entries() const { return entries_; }

    // Chooses enough for so many hours of a currency, as far as there are any. Shorter ones are only taken when the
    // longer ones have run out.
    void Cover(std::string_view rewardType, std::int64_t hours);
    // More or fewer of one, between none and all that are held.
    void Change(std::size_t index, std::int64_t by);

private:
    std::vector<Entry> entries_;
};

}  // namespace ui
