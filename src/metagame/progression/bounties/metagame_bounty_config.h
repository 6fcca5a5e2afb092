#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/ordered_map.h"
#include "base/record.h"
#include "metagame/economy/currencies/cost_config.h"

namespace foundation {
class SafeClock;
}

namespace metagame {

class Hero;

// The rules of the bounty board.
struct MetagameBountyConfig {
    using Accomplishments = std::map<std::string, std::int32_t>;
    using Requirements = base::OrderedMap<std::string, std::int32_t>;
    // How much there is of what the next level of the board asks for.
    struct MissingRequirement {
        std::int32_t Have = 0;
        std::int32_t Need = 0;
        std::string Requirement = "common_solo";
        bool operator==(const MissingRequirement&) const = default;
    };

    std::int32_t GetBountyLevel(const Accomplishments& accomplishments) const;
    static bool SatisfyRequirements(const Accomplishments& accomplishments, const Requirements& requirements);
    // What also counts: bounties of the same kind that are rarer.
    static std::vector<std::string> GetEquivalentRequirements(const std::string& requirement);
    MissingRequirement GetMissingRequirements(std::int32_t bountyLevel, const Accomplishments& accomplishments) const;
    // Heroes of a tier (or above it) or of a faction.
    static std::int32_t GetRequirementFulfillmentAmount(std::string_view requirement,
                                                        const std::vector<std::shared_ptr<Hero>>& heroes);

    // Seconds; -1 when the board never changes.
    std::int32_t TimeToNextRefresh(const foundation::SafeClock& clock) const;
    // The board has changed since then, today.
    bool IsExpired(std::int64_t now, std::int64_t todayMidnight, std::int64_t lastRefresh) const;

    std::vector<std::int64_t> BountyRefreshes;  // seconds after midnight
    CostConfig ForceRefreshCost;
    std::vector<Requirements> BountyLevelRequirements;  // of each level after the first
    std::vector<std::vector<std::string>> BountyRarityPerLevel;
    FIELDS(BountyRefreshes, ForceRefreshCost, BountyLevelRequirements, BountyRarityPerLevel)
};

}  // namespace metagame
