#include "metagame/progression/match/attack_pattern_config.h"

#include "metagame/framework/config/configuration.h"

namespace metagame {

void FillValue(foundation::JsonValue json, AttackPatternConfig& config) {
    foundation::FillValue(json, config.Patterns);
}

}  // namespace metagame

template struct metagame::Configuration<metagame::AttackPatternConfig>;
