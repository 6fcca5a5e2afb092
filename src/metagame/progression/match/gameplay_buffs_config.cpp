/*
 * Instantiates the Configuration template for the buffs config in this one place.
 */
#include "metagame/progression/match/gameplay_buffs_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::GameplayBuffsConfig>;
