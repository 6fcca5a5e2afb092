#include "metagame/social/guild/metagame_guild_bosses_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameGuildBossesConfig>;
