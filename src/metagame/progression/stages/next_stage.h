#pragma once

#include <cstdint>
#include <optional>

#include "metagame/progression/stages/metagame_stages_config.h"

namespace metagame {

struct NextStage {
    std::int32_t Id;
    bool BeginsChapter;
};

// Where the player stands after a stage was won. Nothing after the last one: who has won it stays there.
inline std::optional<NextStage> GetNextStage(const MetagameStagesConfig& stages, battle::MatchType matchType,
                                             std::int32_t wonId) {
    const auto* won = stages.GetStageConfig(matchType, wonId);
    const auto* next = stages.GetStageConfig(matchType, wonId + 1);
    if (!won || !next) return std::nullopt;
    return NextStage{next->Id, next->Chapter != won->Chapter};
}

}  // namespace metagame
