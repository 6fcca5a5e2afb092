#pragma once

#include <vector>

#include "battle/simulation/math/vec2.h"

namespace battle {

class EnemyActor;
class GameEntityPool;

/// Keeps enemies of one side from standing inside one another.
class GamePhysics {
public:
    explicit GamePhysics(GameEntityPool& pool) : entityPool_(pool) {}

    void ResolveEnemiesCollision();

private:
    GameEntityPool& entityPool_;
};

}  // namespace battle
