#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "metagame/economy/time_consumables/time_consumable.h"
#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The time consumables among the player's currencies.
class MetagameTimeConsumableCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;

    std::size_t Count() const override { return GetAllTimeConsumables().size(); }
    std::vector<TimeConsumable> GetAllTimeConsumables() const;
    // Nothing for a type without configuration. One that was never held has amount 0.
    std::optional<TimeConsumable> GetTimeConsumableByType(std::string_view itemType) const;

    // What so many of them pay at the given stage, and at the player's own.
    std::vector<Reward> GetRewards(std::string_view itemType, std::int64_t itemAmount,
                                   const MetagameStagesConfig::StageConfig& stage) const;
    std::vector<Reward> GetRewards(std::string_view itemType, std::int64_t itemAmount) const;

    // Spends them and gives what they pay. Nothing happens when the player has fewer.
    std::vector<Reward> OptConsumeItem(std::string_view itemType, std::int64_t amount);
};

}  // namespace metagame
