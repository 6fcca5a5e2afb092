#include "metagame/progression/stages/metagame_stages_config.h"

#include <algorithm>

#include "metagame/framework/config/configuration.h"

namespace metagame {

std::string MetagameStagesConfig::StageConfig::StageCode() const {
    const std::string stage = std::to_string(Stage);
    return Chapter == 0 || Chapter == 1000 ? stage : std::to_string(Chapter) + "-" + stage;
}

const MetagameStagesConfig::StageConfig* MetagameStagesConfig::GetStageConfig(battle::MatchType matchType,
                                                                              std::int32_t stageId) const {
    const auto find = [stageId](const std::vector<StageConfig>& stages) {
        const auto stage = std::ranges::find(stages, stageId, &StageConfig::Id);
        return stage == stages.end() ? nullptr : &*stage;
    };
    switch (matchType) {
        case battle::MatchType::Campaign:
            return find(CampaignStages);
        case battle::MatchType::WorldTower:
            return find(WorldTowerStages);
        case battle::MatchType::Shooter:
            return find(ShooterStages);
        default:
            return battle::IsFactionTower(matchType) ? find(FactionTowerStages) : nullptr;
    }
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameStagesConfig>;
