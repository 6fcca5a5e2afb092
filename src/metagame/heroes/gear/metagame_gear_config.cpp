#include "metagame/heroes/gear/metagame_gear_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameGearConfig>;
