/*
 * Declares the component that spawns enemies on behalf of another enemy, on its death or
 * repeatedly while it is updated.
 */
#pragma once

#include <span>

#include "battle/simulation/core/game_component.h"
#include "battle/simulation/data/enemy_data.h"
#include "battle/simulation/math/vec2.h"

namespace battle {

class EnemyComponent;
class GameSimulation;

/// Brings other enemies, either where its enemy dies or around it at an interval.
class EnemyDynamicSpawnComponent final : public GameComponent {
public:
    EnemyDynamicSpawnComponent(EnemyComponent& enemy, GameSimulation& simulation, const EnemyAbilityData& ability);

    // Counting starts when the component awakes, so the first interval group doesn't come at once.
    void Awake() override { lastSpawnTick_ = Tick(); }
    void PreGameUpdate(int tick, int tickReal) override;
    void HashState(StateHash& hash) const override;

private:
    void SpawnGroup(int tick);
    Vec2 GetNewEnemyPosition(const EnemyData& data);

    EnemyComponent& enemy_;
    GameSimulation& simulation_;
    // Held by reference, so the ability data must outlive this component.
    const EnemyAbilityData& ability_;
    int lastSpawnTick_ = 0;
};

}  // namespace battle
