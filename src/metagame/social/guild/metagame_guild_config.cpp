#include "metagame/social/guild/metagame_guild_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameGuildConfig>;
