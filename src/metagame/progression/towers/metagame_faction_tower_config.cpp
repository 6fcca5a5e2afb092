/*
 * Tells on which weekdays a faction's tower is open, by finding the faction in the map and the day
 * in its list. An unknown faction throws rather than passing for a closed tower.
 */
#include "metagame/progression/towers/metagame_faction_tower_config.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/localization/localization_extensions.h"
#include "metagame/framework/config/configuration.h"
#include "metagame/framework/constants/dates.h"

namespace metagame {

// Goes by the list alone and not by Enabled; with an empty list no day is valid.
bool MetagameFactionTowerConfig::FactionTowerItemConfig::IsValidWeekDay(std::int32_t weekDay) const {
    return std::ranges::find(WeekDays, weekDay) != WeekDays.end();
}

std::string MetagameFactionTowerConfig::FactionTowerItemConfig::GetWeekDayLocalizedNames() const {
    std::string names;
    for (const std::int32_t day : WeekDays) {
        // The slash goes in only once there is text before it, so a single day gets none. Names
        // follow the order of the list.
        names += (names.empty() ? "" : "/") + foundation::Localize(metagame::WeekDays::GetShortDayName(day));
    }
    return names;
}

const MetagameFactionTowerConfig::FactionTowerItemConfig& MetagameFactionTowerConfig::GetConfig(
    const std::string& factionName) const {
    if (const auto* config = ConfigMap.Find(factionName)) return *config;
    throw std::out_of_range("There is no faction tower config for faction: " + factionName);
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameFactionTowerConfig>;
