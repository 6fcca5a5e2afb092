#pragma once

#include "battle/components/enemies/enemy_component.h"
#include "battle/components/props/prop_component.h"
#include "battle/simulation/core/game_entity_pool.h"

namespace battle {

/// Calls `visit(target)` for everything that a team's projectiles can hit: first the enemies, then the props.
template <class Visit>
void ForEachProjectileTarget(const GameEntityPool& pool, Team team, Visit&& visit) {
    for (EnemyComponent* enemy : pool.GetEnemyComponentByTeam(team)) visit(*enemy);
    for (PropComponent* prop : pool.GetPropComponentByTeam(team)) visit(*prop);
}

}  // namespace battle
