#pragma once

#include <memory>

#include "battle/components/enemies/enemy_component.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/events/enemy_events.h"

namespace battle {

/// So many enemies may be on the field at once; whoever spawns more waits or gives up.
inline constexpr int MaxEnemiesOnField = 512;

/// Removes the enemy from the field once it is dead and tells so under the spawner's id, with the tick of the spawn.
void FollowUntilRemoved(EnemyComponent& enemy, GameSimulation& simulation, int16_t spawnerId, int tick);

/// Brings an enemy onto the field, tells so under the spawner's id with a `SpawnedEvent` and looks after its removal.
/// Nothing happens when the field has no room for it.
template <class SpawnedEvent = OnEnemySpawnedEvent>
void SpawnEnemy(GameSimulation& simulation, int16_t spawnerId, int tick, Vec2 position,
                std::shared_ptr<EnemyData> data) {
    EnemyComponent* enemy = simulation.EntityPool().SpawnEnemy(position, std::move(data));
    if (!enemy) return;
    const EnemyData& spawned = enemy->EnemyData();
    simulation.Events().Publish(spawnerId, tick,
                                SpawnedEvent{.EntityId = enemy->EntityId(),
                                             .Team = spawned.Team,
                                             .EnemyKey = spawned.Id,
                                             .AssetKey = spawned.AssetKey,
                                             .Faction = spawned.Faction,
                                             .IsBoss = spawned.IsBoss,
                                             .Level = spawned.Level,
                                             .Tier = spawned.Tier,
                                             .InitialPosition = position,
                                             .Scale = spawned.Scale});
    FollowUntilRemoved(*enemy, simulation, spawnerId, tick);
}

}  // namespace battle
