#pragma once

#include <functional>
#include <vector>

#include "battle/simulation/data/match_type.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace protos {
class DataMatchResult;
}

namespace server {

class RouteContext;

// What follows from a battle, won or lost, in modes that don't just lead from stage to stage. One definition anywhere
// below handlers/ is enough:
//
//     const MatchOutcome guildBoss(MatchType::Guild, [](RouteContext& context, const auto& stage, auto& result) { … });
//
// It returns what the battle pays, and may add to the result that the game is told.
class MatchOutcome {
public:
    using Settle = std::function<std::vector<metagame::Reward>(RouteContext& context,
                                                               const metagame::MetagameStagesConfig::StageConfig& stage,
                                                               protos::DataMatchResult& result)>;

    MatchOutcome(battle::MatchType matchType, Settle settle);
    // Null for modes without one.
    static const Settle* Find(battle::MatchType matchType);
};

}  // namespace server
