#include "metagame/progression/match/metagame_match_type_parameters_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameMatchTypeParametersConfig>;
