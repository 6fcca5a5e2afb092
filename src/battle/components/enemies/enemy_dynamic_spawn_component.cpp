/*
 * Lets one enemy bring others through its ability. A death spawn is hooked into the owner's death
 * actions on construction, while an interval spawn is polled in PreGameUpdate. Both end in
 * SpawnGroup, which clones each listed enemy for the owner's team and places it near the owner.
 */
#include "battle/components/enemies/enemy_dynamic_spawn_component.h"

#include "battle/components/enemies/enemy_spawning.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/state_hash.h"

namespace battle {

EnemyDynamicSpawnComponent::EnemyDynamicSpawnComponent(EnemyComponent& enemy, GameSimulation& simulation,
                                                       const EnemyAbilityData& ability)
    : enemy_(enemy), simulation_(simulation), ability_(ability) {
    if (ability.Type == EnemyAbilityType::DeathSpawn) {
        // The action captures `this`, so the component has to live until its enemy's death actions
        // have run.
        enemy.AddDeathAction([this] { SpawnGroup(Tick()); });
    }
}

void EnemyDynamicSpawnComponent::PreGameUpdate(int tick, int /*tickReal*/) {
    // The comparison is strict: after a group at tick 100, the next comes at 101 plus the
    // interval.
    if (ability_.Type == EnemyAbilityType::IntervalSpawn &&
        tick > lastSpawnTick_ + Constants::EnemySpawnAbilityInterval) {
        SpawnGroup(tick);
    }
}

void EnemyDynamicSpawnComponent::SpawnGroup(int tick) {
    // Stamped before the loop, so a group cut short by the enemy cap still waits a full interval.
    lastSpawnTick_ = tick;
    for (const EnemyData* data : ability_.ValueSpawn) {
        // A full field drops the rest of the group; nothing is retried.
        if (simulation_.EntityPool().EnemyCount() >= MaxEnemiesOnField) return;
        if (!data) continue;
        std::shared_ptr<EnemyData> spawned = data->Clone(enemy_.Team());
        const Vec2 position = GetNewEnemyPosition(*spawned);
        SpawnEnemy<OnEnemyDynamicSpawnedEvent>(simulation_, EntityId(), tick, position, std::move(spawned));
    }
}

Vec2 EnemyDynamicSpawnComponent::GetNewEnemyPosition(const EnemyData& data) {
    const Vec2 centre = enemy_.Position();
    // A boss appears exactly on its spawner and draws no random number.
    if (data.IsBoss) return centre;
    const Fix64 angle = simulation_.Rng().Gen(0, Fix64::PiTimes2);
    const Fix64 distance = Max(enemy_.Radius(), Constants::EnemySpawnAbilityDisplacement);
    constexpr Fix64 side = Constants::FieldHalfSize.x;
    // Never nearer to the barrier than the new enemy's own attacks reach.
    return {Clamp(centre.x + distance * Cos(angle), -side, side),
            Max(centre.y + distance * Sin(angle), Constants::BarrierPosition.y + data.Stats.Range)};
}

void EnemyDynamicSpawnComponent::HashState(StateHash& hash) const {
    hash.Add(lastSpawnTick_);
}

}  // namespace battle
