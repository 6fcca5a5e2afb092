#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/simulation/data/match_type.h"
#include "metagame/economy/rewards/reward.h"

namespace metagame {

// The fixed stages of every mode.
struct MetagameStagesConfig {
    // Rewards that gather with time while this is the player's stage.
    struct TimerRewardConfig : Reward {
        std::int64_t Cooldown = 0;  // seconds for one amount
        BATTLE_FIELDS(Category, Type, Amount, Tier, Id, Faction, DurationSeconds, UnixExpiresAt, DoubleRewards,
                      Cooldown)
    };

    struct StageConfig {
        // "2-10"; the number alone where stages have no chapters.
        std::string StageCode() const;

        std::int32_t Id = 0;
        std::int32_t Chapter = 0;
        std::int32_t Stage = 0;  // within its chapter
        std::vector<Reward> Rewards;
        std::vector<TimerRewardConfig> TimerRewards;

        BATTLE_FIELDS(Id, Chapter, Stage, Rewards, TimerRewards)
    };

    // Null when the mode has no such stage.
    const StageConfig* GetStageConfig(battle::MatchType matchType, std::int32_t stageId) const;

    std::vector<StageConfig> CampaignStages;
    std::vector<StageConfig> WorldTowerStages;
    std::vector<StageConfig> FactionTowerStages;
    std::vector<StageConfig> ShooterStages;

    BATTLE_FIELDS(CampaignStages, WorldTowerStages, FactionTowerStages, ShooterStages)
};

}  // namespace metagame
