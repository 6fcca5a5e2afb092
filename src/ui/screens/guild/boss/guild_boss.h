#pragma once

#include <string>

#include "metagame/social/guild/metagame_guild_bosses_config.h"

namespace metagame {
class MetagameProvider;
}

namespace ui {

using GuildBoss = metagame::MetagameGuildBossesConfig::MetagameGuildBossStageConfig;

// The key of its figure, or of one that stands in.
std::string GetBossFigureKey(const GuildBoss& boss, metagame::MetagameProvider& provider);

}  // namespace ui
