#pragma once

#include <vector>

#include "metagame/progression/stages/metagame_stages_config.h"

namespace ui {

inline constexpr int StarsPerForestStage = 3;

// A stage on the forest's map.
struct ForestStage {
    enum class State { Current, Locked, Unlocked };

    std::int32_t StageId = 0;
    std::int32_t StageNumber = 0;
    ForestStage::State Progress = State::Locked;
    std::int32_t Stars = 0;
};

// The shooter's stages, but for those that belong to the campaign.
std::vector<const metagame::MetagameStagesConfig::StageConfig*> GetForestRunStages(
    const metagame::MetagameStagesConfig& stages);

// Those below `firstHiddenNumber`, without their stars. When all of them are won, the last stays the current one.
std::vector<ForestStage> ListForestStages(const metagame::MetagameStagesConfig& stages, std::int32_t reachedId,
                                          std::int32_t firstHiddenNumber);

}  // namespace ui
