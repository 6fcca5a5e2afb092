#pragma once

#include "battle/simulation/data/match_type.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace metagame {
class MetagameProvider;
}

namespace ui {

// Where "Next stage" leads to after a stage was won. Null when there is none, or none that is open.
const metagame::MetagameStagesConfig::StageConfig* FindNextStage(
    const metagame::MetagameProvider& provider, battle::MatchType matchType,
    const metagame::MetagameStagesConfig::StageConfig& won);

}  // namespace ui
