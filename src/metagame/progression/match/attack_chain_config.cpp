#include "metagame/progression/match/attack_chain_config.h"

#include "metagame/framework/config/configuration.h"

namespace metagame {

void FillValue(foundation::JsonValue json, AttackChainConfig& config) { foundation::FillValue(json, config.Chains); }

}  // namespace metagame

template struct metagame::Configuration<metagame::AttackChainConfig>;
