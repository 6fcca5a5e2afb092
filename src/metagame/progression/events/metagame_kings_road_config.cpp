/*
 * Instantiates the configuration template for the king's road chests here.
 */
#include "metagame/progression/events/metagame_kings_road_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameKingsRoadConfig>;
