/*
 * Sends out a wave: DeployWave collects the wave's samples as running entries, and PreGameUpdate
 * advances each until its quantity is reached, then announces the end of the wave. Each entry has
 * its own timing and count, so samples overlap freely.
 */
#include "battle/components/enemies/enemy_portal_component.h"

#include <algorithm>
#include <limits>

#include "battle/components/enemies/enemy_spawning.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/data/simulation_data.h"

namespace battle {

void EnemyPortalComponent::DeployWave(int wave) {
    running_.clear();
    // The binary search needs the samples sorted by wave.
    const auto samples = std::ranges::equal_range(data_.Samples, wave, {}, &EnemySampleData::Wave);
    if (samples.empty()) return;
    // Drawn once for the whole wave, so the samples keep their timing relative to each other.
    const int randomDelay = (simulation_.Rng().Gen() * Constants::EnemySpawnerDelay).ToInt();
    for (const EnemySampleData& sample : samples) {
        // The lowest int as next spawn tick leaves the first spawn to FirstSpawnTick alone.
        running_.push_back(
            {&sample, int64_t{Tick()} + sample.InitialDelayTick + randomDelay, std::numeric_limits<int>::min(), 0});
    }
}

void EnemyPortalComponent::PreGameUpdate(int tick, int /*tickReal*/) {
    if (running_.empty()) return;
    for (RunningSample& running : running_) Update(running, tick);
    if (std::ranges::all_of(
            running_, [](const RunningSample& running) { return running.SpawnCount >= running.Sample->Quantity; })) {
        // Cleared before publishing, so a listener already sees the portal as idle.
        running_.clear();
        Events().Publish(EntityId(), tick, OnEnemyPortalFinishWaveEvent{.EntityId = EntityId()});
    }
}

void EnemyPortalComponent::Update(RunningSample& running, int tick) {
    const EnemySampleData& sample = *running.Sample;
    const bool withVisitors = simulation_.SimulationData().IsVisitorsEnabled;
    const int newEnemies = withVisitors ? 2 : 1;
    // Without room for all new enemies the spawn waits and is tried again next tick, so a full
    // field delays enemies but doesn't drop them. With visitors, one free place isn't enough.
    if (running.SpawnCount >= sample.Quantity || tick < running.FirstSpawnTick || tick < running.NextSpawnTick ||
        simulation_.EntityPool().EnemyCount() + newEnemies > MaxEnemiesOnField) {
        return;
    }
    running.NextSpawnTick = int64_t{tick} + sample.SpawnDelayTick;
    // Counted even when the sample has no enemy data, so the wave can still finish.
    ++running.SpawnCount;

    Vec2 position = Position();
    if (!sample.HomeEnemyData || !sample.HomeEnemyData->IsBoss) {
        // Shifted once, before both spawns, so that home and visitor enemy start at the same
        // place.
        position.x += simulation_.Rng().Gen() - Fix64::Half;
    }
    if (sample.HomeEnemyData) {
        SpawnEnemy(simulation_, EntityId(), tick, position, sample.HomeEnemyData->Clone());
    }
    if (withVisitors && sample.VisitorEnemyData) {
        SpawnEnemy(simulation_, EntityId(), tick, position, sample.VisitorEnemyData->Clone());
    }
}

void EnemyPortalComponent::HashState(StateHash& hash) const {
    for (const RunningSample& running : running_) hash.Add(running.NextSpawnTick, running.SpawnCount);
}

}  // namespace battle
