#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "battle/simulation/data/buff_data.h"
#include "battle/simulation/data/field_data.h"
#include "battle/simulation/data/game_config.h"
#include "battle/simulation/data/input_data.h"
#include "battle/simulation/data/match_type.h"

namespace battle {

struct EnemyData;
struct HeroData;

/// Everything a battle starts from. The battle changes the stats and configuration values in it, so it serves exactly
/// one GameSimulation.
struct SimulationData {
    uint64_t Seed = 0;
    battle::SimulationType SimulationType = battle::SimulationType::Standard;
    /// Seconds.
    int MatchDuration = 0;
    /// The player chooses a buff before each wave.
    bool IsBuffsInputEnabled = false;
    /// The next wave starts when a portal has finished deploying the current one, not when the field is clear.
    bool IsContinuousWavesEnabled = false;
    bool IsVisitorsEnabled = false;
    GameConfigCollection Configs;
    battle::BuffCollectionData BuffCollectionData;
    std::vector<BarrierData> BarriersData;
    std::vector<std::shared_ptr<HeroData>> HeroesData;
    std::vector<std::shared_ptr<EnemyData>> EnemiesData;
    /// Inputs to play back.
    std::vector<InputData> InputsData;
    std::vector<EnemyPortalData> EnemyPortalsData;
    std::vector<PropData> PropsData;
    std::vector<HeroTargetSpawnData> HeroTargetSpawnsData;
    /// Heroes that can join during a shooter run.
    std::vector<std::shared_ptr<HeroData>> DynamicHeroesData;

    /// Owns what the texts, skills and bonuses in these records refer to.
    std::shared_ptr<const void> Source;
};

}  // namespace battle
