/*
 * Instantiates Configuration for a class that has no fields to fill.
 */
#include "metagame/framework/config/metagame_player_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagamePlayerConfig>;
