#pragma once

#include <cstdint>

#include "base/ordered_map.h"
#include "base/record.h"
#include "battle/simulation/data/buff_data.h"
#include "battle/simulation/data/simulation_state.h"

/// Published without an entity id.
///
/// Texts in event records belong to the battle's SimulationData.
namespace battle {

struct OnMatchEndEvent {
    bool HomeVictory = false;
    /// The last deployed wave, counted from 0; -1 when there was none.
    int WaveIndex = -1;
    int64_t TotalDamageHome = 0;
    int64_t TotalDamageVisitor = 0;
    int64_t TotalDamageOnBoss = 0;
    int TopMaxEnemyCount = 0;
    int HeroesCount = 0;
    /// Damage by hero key.
    base::OrderedMap<std::string, int64_t> HomeStatistics;
    base::OrderedMap<std::string, int64_t> VisitorStatistics;
    int BaseHPHome = 0;
    int BaseHPVisitor = 0;
    int FinalTick = 0;

    FIELDS(HomeVictory, WaveIndex, TotalDamageHome, TotalDamageVisitor, TotalDamageOnBoss, TopMaxEnemyCount,
           HeroesCount, HomeStatistics, VisitorStatistics, BaseHPHome, BaseHPVisitor, FinalTick)
};

struct OnSimulationStateChangedEvent {
    SimulationState State = SimulationState::None;

    FIELDS(State)
};

/// The player may choose one of the buffs; the battle doesn't wait for it. Near the end of the buff table some can be
/// missing: their Index is -1.
struct OnWaitBuffSelectionEvent {
    int WaveIndex = 0;
    int WavesCount = 0;
    BuffData Buff1;
    BuffData Buff2;
    BuffData Buff3;

    FIELDS(WaveIndex, WavesCount, Buff1, Buff2, Buff3)
};

struct OnWaveDeployedEvent {
    int WaveIndex = 0;
    int WavesCount = 0;

    FIELDS(WaveIndex, WavesCount)
};

}  // namespace battle
