/*
 * Reads the attack patterns from JSON. The value itself is the map from ids to fields, without an
 * object around it.
 */
#include "metagame/progression/match/attack_pattern_config.h"

#include "metagame/framework/config/configuration.h"

namespace metagame {

void FillValue(base::JsonValue json, AttackPatternConfig& config) {
    base::FillValue(json, config.Patterns);
}

}  // namespace metagame

template struct metagame::Configuration<metagame::AttackPatternConfig>;
