#pragma once

#include <cstdint>
#include <vector>

#include "base/record.h"
#include "metagame/economy/rewards/reward.h"

namespace metagame {

// Stages and stars of the shooter.
struct MetagameShooterConfig {
    struct ShooterStarRewardConfig {
        std::int32_t Stars = 0;  // in all
        std::vector<Reward> Rewards;
        FIELDS(Stars, Rewards)
    };
    // Opens the stages from its own up to the next requirement's. Those of the last one are always open.
    struct ShooterStageRequirement {
        std::int32_t ShooterStageNumber = 0;
        std::int32_t CampaignStageId = 0;  // to be passed
        FIELDS(ShooterStageNumber, CampaignStageId)
    };

    bool IsStageAvailable(std::int32_t shooterStageNumber, std::int32_t campaignStageId) const;
    // 0 where nothing has to be passed.
    std::int32_t GetCampaignStageIdToUnlockStage(std::int32_t shooterStageNumber) const;
    // The first that the campaign has not passed; null when all are open.
    const ShooterStageRequirement* TryGetNextStageRequirement(std::int32_t campaignStageId) const;

    std::vector<ShooterStarRewardConfig> StarRewards;
    std::vector<ShooterStageRequirement> StageRequirements;
    FIELDS(StarRewards, StageRequirements)

private:
    const ShooterStageRequirement* GetRequirement(std::int32_t shooterStageNumber) const;
};

}  // namespace metagame
