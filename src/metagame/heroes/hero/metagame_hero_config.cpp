#include "metagame/heroes/hero/metagame_hero_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameHeroConfig>;
