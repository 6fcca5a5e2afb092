/*
 * Instantiates Configuration for the named fills, whose class is whole here.
 */
#include "metagame/framework/config/localization_fills_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::LocalizationFillsConfig>;
