/*
 * Ties an enemy's unspawn event to its removal: the pool lets go of it first, then the spawner's
 * id announces it, using the id carried by the event.
 */
#include "battle/components/enemies/enemy_spawning.h"

namespace battle {

void FollowUntilRemoved(EnemyComponent& enemy, GameSimulation& simulation, int16_t spawnerId, int tick) {
    simulation.Events().Subscribe<OnEnemyUnspawnEvent>(
        enemy.EntityId(), [&enemy, &simulation, spawnerId, tick](const OnEnemyUnspawnEvent& left) {
            simulation.EntityPool().RemoveEnemy(enemy);
            simulation.Events().Publish(spawnerId, tick, OnEnemyRemovedEvent{.EntityId = left.EntityId});
        });
}

}  // namespace battle
