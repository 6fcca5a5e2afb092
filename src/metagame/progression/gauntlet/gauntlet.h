#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/progression/gauntlet/metagame_gauntlet_config.h"
#include "metagame/progression/match/buff_info.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace protos {
class DataGauntlet;
}

namespace metagame {

// What decides a run's rewards beside the run itself.
struct GauntletRules {
    const MetagameGauntletConfig& Config;
    const MetagameStagesConfig& Stages;
    std::int32_t GauntletPassStageId = 0;  // the campaign stage that opens the gauntlet's pass
    bool IsDoubled = false;                // while an event doubles rewards
};

// A run through the gauntlet. The game and its server advance it alike.
struct Gauntlet {
    enum class State : std::int32_t { Started, FinishedByWin, LostStage };
    struct Win {
        std::vector<Reward> Rewards;       // of the waves and the stage
        std::vector<Reward> PhaseRewards;  // when that was the last stage
        bool IsPhaseComplete = false;
    };

    Gauntlet() = default;
    explicit Gauntlet(const protos::DataGauntlet& message);
    // Writes what battles change.
    void SaveTo(protos::DataGauntlet& message) const;

    std::int32_t GetCurrentStage(const MetagameGauntletConfig& config) const;
    static std::string_view GetStateName(State state);
    // The stage to play next, with the buffs chosen so far.
    const MetagameStagesConfig::StageConfig& GenerateStageConfig(const MetagameGauntletConfig& config);

    Win AdvanceStage(const std::vector<BuffInfo>& buffs, const GauntletRules& rules);
    // After so many waves of the stage. What they pay.
    std::vector<Reward> LoseStage(std::int32_t stageWaveIndex, const GauntletRules& rules);

    // For the waves up to the given one that weren't paid yet, and for the present stage.
    std::vector<Reward> GenerateRewards(std::int32_t rewardWaveNumber, bool hasCompletedStage,
                                        const GauntletRules& rules) const;
    std::vector<Reward> GetPhaseRewards(const GauntletRules& rules) const;
    // Thousandths of what an hour of being away brings on a stage.
    static Reward GetOneHourTimerReward(std::string_view type, std::int64_t multiplier,
                                        const MetagameStagesConfig::StageConfig& stage);

    std::int32_t GauntletNumber = 0;
    std::int32_t CampaignStageId = 0;  // where the player stood when the run began
    std::int32_t CurrentPhase = 1;
    std::int32_t CurrentWave = 1;  // to be played next; counted through the whole phase
    std::int32_t MaxWave = 1;      // those before it are paid
    State CurrentState = State::Started;
    std::int64_t UnixStartedAt = 0;
    std::int64_t UnixFinishAt = 0;
    std::vector<BuffInfo> BuffInfos;                                // chosen so far
    std::vector<std::vector<std::vector<std::string>>> StageInfos;  // the groups of enemies by stage and wave
    std::vector<MetagameStagesConfig::StageConfig> StageConfigs;
};

}  // namespace metagame
