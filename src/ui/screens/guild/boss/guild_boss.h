#pragma once

#include <cstdint>
#include <string>

#include "metagame/social/guild/metagame_guild_bosses_config.h"

namespace metagame {
class MetagameProvider;
}

namespace ui {

class Controller;

using GuildBoss = metagame::MetagameGuildBossesConfig::MetagameGuildBossStageConfig;

// The key of its figure, or of one that stands in.
std::string GetBossFigureKey(const GuildBoss& boss, metagame::MetagameProvider& provider);

// Tells the player why they can't fight this boss now, by its stage: it has closed, or its tries are used up. False
// when they can.
bool RefuseGuildBoss(Controller& screen, std::int32_t stageId);

}  // namespace ui
