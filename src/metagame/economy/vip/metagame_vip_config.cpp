/*
 * Turns VIP experience into a level and a level into perk values. Cost and the Data of a perk both
 * start at the highest level, so one index, MaxLevel() minus the level, serves both; a perk that
 * comes in later has a shorter Data.
 */
#include "metagame/economy/vip/metagame_vip_config.h"

#include <algorithm>
#include <stdexcept>

#include "metagame/framework/config/configuration.h"

namespace metagame {

std::int32_t MetagameVIPConfig::GetVIPExpCost(std::int32_t level) const {
    if (level > MaxLevel()) return 999999999;
    // With Cost {300, 100, 0}, level 2 reads index 0 and level 0 reads index 2. A negative level
    // counts as 0.
    return Cost[static_cast<std::size_t>(MaxLevel() - std::max(level, 0))];
}

std::int32_t MetagameVIPConfig::GetVIPLevel(std::int64_t vipExp) const {
    for (std::int32_t level = MaxLevel(); level > 0; --level) {
        if (vipExp >= GetVIPExpCost(level)) return level;
    }
    return 0;
}

const MetagameVIPConfig::VIPConfigItem& MetagameVIPConfig::GetPerk(std::string_view key) const {
    const auto perk = std::ranges::find(Configs, key, &VIPConfigItem::Name);
    if (perk == Configs.end()) throw std::out_of_range("There is no VIP perk " + std::string(key));
    return *perk;
}

std::int32_t MetagameVIPConfig::GetVIPValue(std::string_view key, std::int64_t vipExp) const {
    const VIPConfigItem& perk = GetPerk(key);
    const auto index = static_cast<std::size_t>(std::max(MaxLevel() - GetVIPLevel(vipExp), 0));
    return index < perk.Data.size() ? perk.Data[index] : 0;
}

std::int32_t MetagameVIPConfig::GetVIPUnlockLevel(std::string_view key) const {
    // With three levels in Cost (0 to 2) and two values in Data, the perk starts at level 3 - 2 =
    // 1.
    return static_cast<std::int32_t>(Cost.size()) - static_cast<std::int32_t>(GetPerk(key).Data.size());
}

std::vector<MetagameVIPConfig::VIPPerk> MetagameVIPConfig::GetVIPConfigs(std::int32_t level) const {
    std::vector<VIPPerk> perks;
    if (level < 0 || level > MaxLevel()) return perks;
    const auto index = static_cast<std::size_t>(MaxLevel() - level);
    for (const VIPConfigItem& perk : Configs) {
        if (index >= perk.Data.size()) continue;
        // The last value in Data belongs to the level that first grants the perk. Nothing lies
        // below it to compare with, so isNew has to be tested before Data[index + 1] is read.
        const bool isNew = index + 1 == perk.Data.size();
        perks.push_back({perk.Name, perk.Data[index], isNew, isNew || perk.Data[index] != perk.Data[index + 1]});
    }
    // Stable, so that both groups keep the order of the configuration.
    std::ranges::stable_partition(perks, &VIPPerk::IsNew);
    return perks;
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameVIPConfig>;
