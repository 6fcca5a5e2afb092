#include "metagame/heroes/portrait/metagame_portrait_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagamePortraitConfig>;
