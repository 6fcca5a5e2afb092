#pragma once

#include <cstdint>

#include "battle/simulation/data/match_type.h"
#include "metagame/progression/match/match_result.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace protos {
class DataMatchResult;
}

namespace server {

class RouteContext;

// The battles of a stage, which come one after the other, each once. Their scores are kept until all are there. A
// player is in one row at a time; the first battle begins it anew.
class MatchRow {
public:
    MatchRow(RouteContext& context, battle::MatchType matchType);

    bool ComesNext(std::int32_t matchIndex) const;
    // Refuses a battle that doesn't come next. The last result stands for the stage: won by the side that has won more
    // of them.
    protos::DataMatchResult Add(std::int32_t matchIndex, const metagame::MatchResult::MatchScore& score,
                                const metagame::MetagameStagesConfig::StageConfig& stage);
    // Only the first battle can come next then.
    void Drop();

private:
    bool IsUnderWay() const;

    const battle::MatchType matchType_;
    protos::DataMatchResult& kept_;
};

}  // namespace server
