#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "base/record.h"

namespace metagame {

// The rules of the factions' towers.
struct MetagameFactionTowerConfig {
    struct FactionTowerItemConfig {
        bool IsValidWeekDay(std::int32_t weekDay) const;
        std::string GetTowerName() const { return "tower_" + FactionName; }
        // "Sun/Sat"
        std::string GetWeekDayLocalizedNames() const;

        bool Enabled = false;
        std::vector<std::int32_t> WeekDays;  // on which it is open, Sunday 1 to Saturday 7
        std::string FactionName;
        FIELDS(Enabled, WeekDays, FactionName)
    };

    // Throws when there is none.
    const FactionTowerItemConfig& GetConfig(const std::string& factionName) const;
    bool IsValidWeekDay(const std::string& factionName, std::int32_t weekDay) const {
        return GetConfig(factionName).IsValidWeekDay(weekDay);
    }

    std::int32_t DailyChallenges = 0;
    std::int32_t MaxRemainingChallenges = 0;
    base::OrderedMap<std::string, FactionTowerItemConfig> ConfigMap;
    FIELDS(DailyChallenges, MaxRemainingChallenges, ConfigMap)
};

}  // namespace metagame
