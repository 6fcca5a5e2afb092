#include "metagame/progression/gauntlet/metagame_gauntlet_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameGauntletConfig>;
