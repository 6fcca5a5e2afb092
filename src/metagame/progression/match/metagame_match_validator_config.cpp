/*
 * Looks up the rules for a match type, treating each faction tower as the world tower.
 */
#include "metagame/progression/match/metagame_match_validator_config.h"

#include "metagame/framework/config/configuration.h"

namespace metagame {

MetagameMatchValidatorConfig::MatchTypeRulesConfig MetagameMatchValidatorConfig::GetMatchTypeRules(
    battle::MatchType matchType) const {
    const auto* rules =
        MatchTypeRules.Find(battle::IsFactionTower(matchType) ? battle::MatchType::WorldTower : matchType);
    // Find gives null for a missing entry, and the default rules have IsClientOptimistic false.
    return rules ? *rules : MatchTypeRulesConfig();
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameMatchValidatorConfig>;
