/*
 * Turns guild experience into a level, and a level into the limits that hold there, by lookup in
 * the configured tables.
 */
#include "metagame/social/guild/metagame_guild_config.h"

#include <algorithm>

#include "metagame/framework/config/configuration.h"

namespace metagame {

namespace {

// An empty table gives zero. That check has to come before the clamp, whose upper bound would
// otherwise fall below its lower one.
template <class T>
T GetForLevel(const std::vector<T>& table, std::int32_t level) {
    if (table.empty()) return {};
    return table[static_cast<std::size_t>(std::clamp(level, 1, static_cast<std::int32_t>(table.size())) - 1)];
}

}  // namespace

std::int32_t MetagameGuildConfig::GetLevel(std::uint64_t exp) const {
    // Relies on ascending ends. With ends 100 and 300, experience 100 is already level 2, and 300
    // finds no end, so the computed 3 is cut to 2. An empty table yields level 0.
    const auto reached = std::ranges::find_if(ExpToLevelUp, [exp](std::uint64_t end) { return end > exp; });
    const auto level = static_cast<std::int32_t>(reached - ExpToLevelUp.begin()) + 1;
    return std::min(level, static_cast<std::int32_t>(ExpToLevelUp.size()));
}

std::uint64_t MetagameGuildConfig::GetNextLevelExp(std::int32_t level) const {
    return GetForLevel(ExpToLevelUp, level);
}

bool MetagameGuildConfig::IsOnMaxLevel(std::int32_t level) const {
    return level >= static_cast<std::int32_t>(ExpToLevelUp.size());
}

std::int32_t MetagameGuildConfig::GetMaxMembers(std::int32_t level) const {
    return GetForLevel(MaxMembersPerLevel, level);
}

std::int32_t MetagameGuildConfig::GetMaxDeputies(std::int32_t level) const {
    return GetForLevel(MaxDeputiesPerLevel, level);
}

std::int64_t MetagameGuildConfig::GetMaxActivityPoints(std::int32_t level) const {
    return GetForLevel(MaxActivityPointsPerLevel, level);
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameGuildConfig>;
