#pragma once

#include <functional>

#include "battle/simulation/data/match_type.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace server {

class RouteContext;

// Says which stage the player fights on in a mode, as the server knows it. One definition anywhere below handlers/ is
// enough:
//
//     const StageSource guildBoss(MatchType::Guild, [](RouteContext& context, std::int32_t matchIndex) { … });
//
// It refuses the request when the player can't fight there now.
class StageSource {
public:
    using StageConfig = metagame::MetagameStagesConfig::StageConfig;
    using Find = std::function<StageConfig(RouteContext& context, std::int32_t matchIndex)>;

    StageSource(battle::MatchType matchType, Find find);
    static StageConfig Get(RouteContext& context, battle::MatchType matchType, std::int32_t matchIndex);
};

}  // namespace server
