#include "metagame/heroes/summon/metagame_faction_summon_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameFactionSummonConfig>;
