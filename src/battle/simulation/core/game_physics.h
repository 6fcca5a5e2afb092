#pragma once

namespace battle {

class EnemyActor;
class GameEntityPool;

/// Keeps enemies of one side from standing inside one another.
class GamePhysics {
public:
    explicit GamePhysics(GameEntityPool& pool) : entityPool_(pool) {}

    void ResolveEnemiesCollision();

private:
    /// Adds to both what moves them half of their overlap apart.
    static void Push(EnemyActor& a, EnemyActor& b);

    GameEntityPool& entityPool_;
};

}  // namespace battle
