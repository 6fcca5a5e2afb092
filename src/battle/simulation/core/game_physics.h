#pragma once

#include <cstddef>
#include <vector>

#include "battle/simulation/math/vec2.h"

namespace battle {

class EnemyActor;
class GameEntityPool;

/// Keeps enemies of one side from standing inside one another.
class GamePhysics {
public:
    explicit GamePhysics(GameEntityPool& pool) : entityPool_(pool) {}

    /// Pushes every overlapping pair of collidable enemies half of its overlap apart, all at once.
    void ResolveEnemiesCollision();

private:
    struct Body {
        Vec2 Position;
        /// What counts for collisions: a part of the enemy's.
        Fix64 Radius;
        Vec2 Push;
        EnemyActor* Enemy;
    };

    void PushApart();
    /// Sorts bodies into a grid whose cells are so wide that only neighbours can touch.
    void SortIntoCells(Fix64 largestRadius);
    void PushNeighbours();
    void PushPair(int a, int b);

    static constexpr int Columns = 16;
    static constexpr int Rows = 64;

    GameEntityPool& entityPool_;
    // The lists are kept for their memory.
    /// The enemies of one side, in their order.
    std::vector<Body> bodies_;
    /// Indexes of the bodies in the grid, and the cell of each.
    std::vector<int> inGrid_;
    std::vector<int> cellOf_;
    /// The same indexes cell by cell, and where each cell starts.
    std::vector<int> sorted_;
    std::vector<int> cellStarts_;
};

}  // namespace battle
