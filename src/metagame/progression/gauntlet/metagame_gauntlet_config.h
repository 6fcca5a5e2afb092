#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/record.h"
#include "metagame/economy/rewards/reward.h"

namespace metagame {

struct Gauntlet;

// The gauntlet's phases and waves.
struct MetagameGauntletConfig {
    // Ids of the groups of enemies that the server picks from.
    struct GauntletClusters {
        std::vector<std::string> Quality1;
        std::vector<std::string> Quality2;
        std::vector<std::string> Quality3;
        std::vector<std::string> Boss;
        std::vector<std::string> SuperBos;
        FIELDS(Quality1, Quality2, Quality3, Boss, SuperBos)
    };
    struct GauntletPhaseConfig {
        std::int32_t NumberOfStages() const { return static_cast<std::int32_t>(StagesRewards.size()); }

        // For each stage the campaign stages, counted from the player's, whose strength its enemies have.
        std::vector<std::vector<std::int32_t>> DeltaCampaignStages;
        std::vector<Reward> Rewards;  // for the whole phase
        GauntletClusters Clusters;
        // For each wave: thousandths of an hour of idle rewards, and tokens.
        std::vector<std::int64_t> WaveOxiGoldMult;
        std::vector<std::int64_t> WaveOxiHeroXpMult;
        std::vector<std::int64_t> WaveGauntletTokens;
        std::vector<std::vector<Reward>> StagesRewards;
        FIELDS(DeltaCampaignStages, Rewards, Clusters, WaveOxiGoldMult, WaveOxiHeroXpMult, WaveGauntletTokens,
               StagesRewards)
    };
    // Other rewards for one phase of one run.
    struct GauntletPhaseOverriderConfig {
        GauntletPhaseConfig CreatePhaseConfig(const GauntletPhaseConfig& phase) const;

        std::int32_t GauntletNumber = 0;
        std::int32_t PhaseNumber = 0;  // from 1
        std::vector<Reward> Rewards;
        std::vector<std::vector<Reward>> StagesRewards;
        FIELDS(GauntletNumber, PhaseNumber, Rewards, StagesRewards)
    };

    // Throws std::out_of_range.
    GauntletPhaseConfig GetPhase(std::int32_t phaseIndex, const Gauntlet& gauntlet) const;

    std::int64_t Duration = 0;  // seconds
    std::int32_t WavesPerStage = 0;
    float AutoSelectBuffSeconds = 0;
    std::vector<GauntletPhaseConfig> Phases;
    std::vector<GauntletPhaseOverriderConfig> PhaseOverriders;
    FIELDS(Duration, WavesPerStage, AutoSelectBuffSeconds, Phases, PhaseOverriders)
};

}  // namespace metagame
