/*
 * Tells which shooter stages the campaign has opened, by finding the requirement that covers a
 * stage. The lookups take the first match, so StageRequirements has to be sorted by rising stage
 * numbers and campaign stages.
 */
#include "metagame/progression/shooter/metagame_shooter_config.h"

#include <algorithm>

#include "metagame/framework/config/configuration.h"

namespace metagame {

using Requirement = MetagameShooterConfig::ShooterStageRequirement;

// With requirements at stages 6, 10 and 20, stage 12 is below 20 and gets the one at 10, while
// stage 20 gets null. Adding 1 to i, not taking 1 from size(), keeps an empty list from wrapping
// around.
const Requirement* MetagameShooterConfig::GetRequirement(std::int32_t shooterStageNumber) const {
    for (std::size_t i = 0; i + 1 < StageRequirements.size(); ++i) {
        if (shooterStageNumber < StageRequirements[i + 1].ShooterStageNumber) return &StageRequirements[i];
    }
    return nullptr;
}

bool MetagameShooterConfig::IsStageAvailable(std::int32_t shooterStageNumber, std::int32_t campaignStageId) const {
    const Requirement* requirement = GetRequirement(shooterStageNumber);
    // Strictly less, as the campaign stage has to be passed: a requirement of 30 opens at 31.
    return !requirement || requirement->CampaignStageId < campaignStageId;
}

std::int32_t MetagameShooterConfig::GetCampaignStageIdToUnlockStage(std::int32_t shooterStageNumber) const {
    const Requirement* requirement = GetRequirement(shooterStageNumber);
    return requirement ? requirement->CampaignStageId : 0;
}

const Requirement* MetagameShooterConfig::TryGetNextStageRequirement(std::int32_t campaignStageId) const {
    const auto next = std::ranges::find_if(StageRequirements, [campaignStageId](const Requirement& requirement) {
        return requirement.CampaignStageId >= campaignStageId;
    });
    return next == StageRequirements.end() ? nullptr : &*next;
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameShooterConfig>;
