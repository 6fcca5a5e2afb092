#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <utility>
#include <vector>

#include "battle/simulation/math/fix64_divisor.h"
#include "battle/simulation/math/vec2.h"

namespace battle {

class EnemyComponent;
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
        EnemyComponent* Enemy;
    };

    /// A body in the grid, in coarse units that tell quickly whether it may touch another.
    struct Placed {
        uint64_t X;
        uint64_t Y;
        uint64_t Reach;
        int Index;
        int Cell;
    };

    void PushApart();
    /// The largest radius but for a few.
    Fix64 CommonRadius();
    /// Puts `placed_` into the order of its cells, which are so wide that only neighbours can touch.
    void SortIntoCells(Fix64 largestRadius);
    void FindTouching();
    void AddTouching(const Placed& body, std::span<const Placed> others);
    void PushPair(int a, int b);

    static constexpr int Columns = 16;
    static constexpr int Rows = 64;

    GameEntityPool& entityPool_;
    // The lists are kept for their memory.
    /// The enemies of one side, in their order.
    std::vector<Body> bodies_;
    std::vector<Fix64> radii_;
    std::vector<Placed> placed_;
    /// The few that are too large for the grid.
    std::vector<Placed> large_;
    std::vector<Placed> sorted_;
    /// Where each cell starts in `sorted_`.
    std::vector<int> cellStarts_;
    /// Pairs of bodies that touch, or nearly do: the first `touchingCount_` of the list.
    std::vector<std::pair<int, int>> touching_;
    std::size_t touchingCount_ = 0;
    Fix64Divisor byTouching_{Fix64::One};
};

}  // namespace battle
