/*
 * Picks the forest's stages out of the shooter's and marks each as won, current or locked for the
 * map.
 */
#include "ui/screens/competition/forest/forest_run_map.h"

namespace ui {

std::vector<const metagame::MetagameStagesConfig::StageConfig*> GetForestRunStages(
    const metagame::MetagameStagesConfig& stages) {
    // The pointers lead into the given config and are valid only as long as it is.
    std::vector<const metagame::MetagameStagesConfig::StageConfig*> forest;
    for (const auto& stage : stages.ShooterStages) {
        if (stage.Chapter > 1) forest.push_back(&stage);
    }
    return forest;
}

std::vector<ForestStage> ListForestStages(const metagame::MetagameStagesConfig& stages, std::int32_t reachedId,
                                          std::int32_t firstHiddenNumber) {
    using enum ForestStage::State;
    std::vector<ForestStage> listed;
    for (const auto* stage : GetForestRunStages(stages)) {
        if (stage->Stage >= firstHiddenNumber) continue;
        listed.push_back({stage->Id, stage->Stage,
                          stage->Id == reachedId  ? Current
                          : stage->Id < reachedId ? Unlocked
                                                  : Locked});
    }
    // With ids 11 and 12 and 13 reached, both come out as unlocked, so the last is made current.
    if (!listed.empty() && listed.back().StageId < reachedId) listed.back().Progress = Current;
    return listed;
}

}  // namespace ui
