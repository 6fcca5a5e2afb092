#pragma once

#include <cstdint>
#include <string>

#include "base/ordered_map.h"
#include "base/record.h"
#include "metagame/heroes/tier_type.h"

namespace metagame {

// The chests that can be won, and what is in them.
struct MetagameChestsConfig {
    struct ChestRuleRandomGear {
        TierType Tier = TierType::X;
        FIELDS(Tier)
    };
    struct ChestRuleGearSet {
        TierType Tier = TierType::X;
        std::string HeroType;
        FIELDS(Tier, HeroType)
    };
    struct ChestRuleGuildBoss {
        std::int32_t ChestNumber = 0;
        FIELDS(ChestNumber)
    };
    struct ChestConfig {
        bool IsRuleRandomGear() const { return Rule == "randomgear"; }
        bool IsRuleGearSet() const { return Rule == "gearset"; }
        bool IsRuleGuildBoss() const { return Rule == "guildboss"; }

        std::string Type;
        std::string Rule;  // says which of the following holds
        ChestRuleRandomGear RuleRandomGear;
        ChestRuleGearSet RuleGearSet;
        ChestRuleGuildBoss RuleGuildBoss;
        FIELDS(Type, Rule, RuleRandomGear, RuleGearSet, RuleGuildBoss)
    };

    // Throws std::out_of_range for a type that the configuration lacks.
    const ChestConfig& GetChestConfig(const std::string& chestType) const;

    base::OrderedMap<std::string, ChestConfig> Chests;
    FIELDS(Chests)
};

}  // namespace metagame
