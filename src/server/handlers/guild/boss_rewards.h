#pragma once

#include <cstdint>
#include <vector>

#include "metagame/social/guild/metagame_guild_bosses_config.h"

namespace server {

class RouteContext;

// What a fight pays that has dealt this damage to a boss: all rewards that it reaches, with the chests opened.
std::vector<metagame::Reward> GetBossRewards(
    RouteContext& context, const metagame::MetagameGuildBossesConfig::MetagameGuildBossStageConfig& boss,
    std::int64_t damage);

}  // namespace server
