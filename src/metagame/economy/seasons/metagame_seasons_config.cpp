/*
 * Instantiates the configuration template for the seasons config, once, here.
 */
#include "metagame/economy/seasons/metagame_seasons_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameSeasonsConfig>;
