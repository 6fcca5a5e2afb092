#include "metagame/progression/towers/metagame_faction_tower_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameFactionTowerConfig>;
