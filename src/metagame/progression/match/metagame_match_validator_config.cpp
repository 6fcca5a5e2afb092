#include "metagame/progression/match/metagame_match_validator_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameMatchValidatorConfig>;
