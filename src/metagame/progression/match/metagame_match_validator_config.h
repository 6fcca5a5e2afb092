#pragma once

#include "base/ordered_map.h"
#include "base/record.h"
#include "battle/simulation/data/match_type.h"

namespace metagame {

// Whose results are shown before the server confirms them.
struct MetagameMatchValidatorConfig {
    struct MatchTypeRulesConfig {
        bool IsClientOptimistic = false;
        FIELDS(IsClientOptimistic)
    };

    // Modes without a rule wait for the server.
    MatchTypeRulesConfig GetMatchTypeRules(battle::MatchType matchType) const;

    base::OrderedMap<battle::MatchType, MatchTypeRulesConfig> MatchTypeRules;
    FIELDS(MatchTypeRules)
};

}  // namespace metagame
