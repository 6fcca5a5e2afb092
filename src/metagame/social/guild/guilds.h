#pragma once

#include <string>
#include <string_view>

// Keys of the texts that name what belongs to guilds.
namespace metagame::Guilds {

inline std::string GetRoleLocalizationKey(std::string_view role) {
    return "guild_role_" + std::string(role);
}
inline std::string GetBossNameLocalizationKey(std::string_view bossKey) {
    return "guild_boss_name_" + std::string(bossKey);
}

}  // namespace metagame::Guilds
