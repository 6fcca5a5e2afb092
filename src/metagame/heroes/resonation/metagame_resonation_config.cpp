#include "metagame/heroes/resonation/metagame_resonation_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameResonationConfig>;
