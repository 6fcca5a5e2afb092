#pragma once

#include "battle/simulation/data/match_type.h"
#include "battle/simulation/data/record.h"
#include "engine/core/ordered_map.h"

namespace metagame {

// Whose results are shown before the server confirms them.
struct MetagameMatchValidatorConfig {
    struct MatchTypeRulesConfig {
        bool IsClientOptimistic = false;
        BATTLE_FIELDS(IsClientOptimistic)
    };

    // Modes without a rule wait for the server.
    MatchTypeRulesConfig GetMatchTypeRules(battle::MatchType matchType) const;

    engine::OrderedMap<battle::MatchType, MatchTypeRulesConfig> MatchTypeRules;
    BATTLE_FIELDS(MatchTypeRules)
};

}  // namespace metagame
