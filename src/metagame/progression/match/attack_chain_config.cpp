#include "metagame/progression/match/attack_chain_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::AttackChainConfig>;
