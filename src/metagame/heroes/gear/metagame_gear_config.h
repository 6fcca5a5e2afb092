#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/record.h"
#include "metagame/economy/currencies/cost_config.h"
#include "metagame/framework/config/indexed_list.h"
#include "metagame/heroes/tier_type.h"

namespace metagame {

// All gear, and what it takes to enhance it.
struct MetagameGearConfig {
    struct GearItemInfo {
        struct GearItemInfoMetadata {
            TierType Tier = TierType::X;
            std::string HeroType;  // of the heroes that can wear it
            std::string Slot;
            bool CanHaveFaction = false;
            std::vector<std::int32_t> Stats;
            FIELDS(Tier, HeroType, Slot, CanHaveFaction, Stats)
        };

        std::string Id;  // the gear key
        GearItemInfoMetadata Metadata;
        FIELDS(Id, Metadata)
    };
    struct PointsPerTokenConfig {
        std::string TokenType;
        std::int32_t TokenPoints = 0;
        FIELDS(TokenType, TokenPoints)
    };
    // Experience by tier. Lists that are too short go on with their last entry.
    struct EnhancementConfig {
        CostConfig CostPerExp;
        std::vector<std::int32_t> MaxLevelPerTier;
        std::vector<std::int32_t> PointsPerTier;  // that a piece gives when it is used up
        std::vector<std::vector<std::int32_t>> LevelUpExpPerTier;
        std::vector<std::vector<std::int32_t>> TotalLevelUpExpPerTier;  // from level 0; 0 where there is no such level
        std::vector<PointsPerTokenConfig> PointsPerToken;
        FIELDS(CostPerExp, MaxLevelPerTier, PointsPerTier, LevelUpExpPerTier, TotalLevelUpExpPerTier, PointsPerToken)
    };

    // Null when there is none.
    const GearItemInfo* FindGearInfo(std::string_view gearKey) const { return Gears.Find(gearKey); }

    std::int32_t GetMaxLevel(TierType tier) const;
    std::int32_t GetEnhancementPoints(TierType tier) const;
    std::int32_t GetTokenEnhancementPoints(std::string_view tokenType) const;
    const std::vector<std::int32_t>& GetLevelUpExpList(TierType tier) const;
    const std::vector<std::int32_t>& GetTotalLevelUpExpList(TierType tier) const;
    std::int32_t GetLevelUpExp(TierType tier, std::int32_t level) const;
    std::int32_t GetTotalLevelUpExp(TierType tier, std::int32_t level) const;
    std::int32_t GetMaxExp(TierType tier) const;
    std::int32_t GetLevel(TierType tier, std::int32_t exp) const;
    Currency GetLevelUpCost(std::int64_t exp) const;

    std::vector<std::string> Slots;
    std::int32_t PercentFactionBonus = 0;  // for a piece of its wearer's faction
    std::int32_t PercentWithFaction = 0;   // of the pieces in chests, where their kind can have one
    std::int32_t PercentLevelStatsMultiplier = 0;
    EnhancementConfig Enhancement;
    IndexedList<GearItemInfo> Gears;
    FIELDS(Slots, PercentFactionBonus, PercentWithFaction, PercentLevelStatsMultiplier, Enhancement, Gears)
};

}  // namespace metagame
