#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/economy/rewards/reward.h"
#include "metagame/economy/store/metagame_store_config.h"

namespace protos {
class DataMonthlyCard;
}

namespace metagame {

// Gives the same rewards every day for some weeks. Days that were missed are made up for, as long as the card lasts.
struct MonthlyCard {
    static constexpr std::string_view Standard = "monthlycard_standard";
    static constexpr std::string_view Deluxe = "monthlycard_deluxe";
    static std::string GetNameLocalizationKey(std::string_view cardKey) { return std::string(cardKey) + "_name"; }

    // The configuration may lack the card, which then gives nothing.
    MonthlyCard(const protos::DataMonthlyCard& message, const MetagameStoreConfig& config);
    void SaveTo(protos::DataMonthlyCard& message) const;

    std::string GetNameLocalizationKey() const { return GetNameLocalizationKey(MonthlyCardKey); }
    std::int32_t Days() const { return Config.Days; }
    const std::vector<Reward>& PurchaseRewards() const { return Config.PurchaseRewards; }
    const std::vector<Reward>& DailyRewards() const { return Config.DailyRewards; }

    // The player has bought it, perhaps once more. A card that begins to run has its first day today.
    void Extend(std::int64_t now);
    bool HasDailyRewardToCollect(std::int64_t now) const;
    // The rewards of all days that have passed, counted as collected from now on.
    std::vector<Reward> CollectDailyRewards(std::int64_t now);

    std::string MonthlyCardKey;
    std::int32_t RemainingDays = 0;         // 0: not active
    std::int64_t UnixLastCollectedDay = 0;  // the midnight before the last collection
    MetagameStoreConfig::MonthlyCardConfig Config;
};

}  // namespace metagame
