#include "metagame/progression/match/attack_pattern_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::AttackPatternConfig>;
