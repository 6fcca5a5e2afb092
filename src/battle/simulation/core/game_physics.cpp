#include "battle/simulation/core/game_physics.h"

#include <algorithm>

#include "battle/simulation/core/actors.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_entity_pool.h"

namespace battle {

namespace {

// The grid takes positions in units of 2^-16: fine enough, and it leaves room for a multiplication in place of a
// division.
constexpr int Shift = 16;
constexpr int64_t Farthest = int64_t{1} << 24;
constexpr int64_t SmallestCell = int64_t{1} << 14;

}  // namespace

void GamePhysics::ResolveEnemiesCollision() {
    for (const Team team : {Team::Home, Team::Visitor}) {
        bodies_.clear();
        for (EnemyActor* enemy : entityPool_.GetEnemyComponentByTeam<EnemyActor>(team)) {
            if (!enemy->EnemyData().IsCollidable) continue;
            bodies_.push_back(
                {enemy->Position(), enemy->Radius() * Constants::EnemyCollisionRadiusMult, Vec2::Zero, enemy});
        }
        PushApart();
        for (const Body& body : bodies_) body.Enemy->SetCollisionResolutionForce(body.Push);
    }
    const auto enemies = entityPool_.EnemyComponents<EnemyActor>();
    for (std::size_t i = 0; i < enemies.size(); ++i) {
        if (enemies[i]->EnemyData().IsCollidable) enemies[i]->ApplyCollisionResolutionForce();
    }
}

/// Pushes are sums, and nothing moves while they are made: the pairs can come in any order. Looking only at neighbours
/// keeps the cost in line with the number of enemies instead of its square.
void GamePhysics::PushApart() {
    if (bodies_.empty()) return;
    Fix64 radiusSum;
    for (const Body& body : bodies_) radiusSum += body.Radius;
    // A few large ones would make the cells too wide for all others; these are compared with everybody.
    const Fix64 largestInGrid = radiusSum * 2 / static_cast<int64_t>(bodies_.size());
    inGrid_.clear();
    const auto count = static_cast<int>(bodies_.size());
    for (int i = 0; i < count; ++i) {
        if (bodies_[i].Radius <= largestInGrid) {
            inGrid_.push_back(i);
            continue;
        }
        for (int other = 0; other < count; ++other) {
            // Two large ones meet once.
            if (other < i || (other > i && bodies_[other].Radius <= largestInGrid)) PushPair(other, i);
        }
    }
    SortIntoCells(largestInGrid);
    PushNeighbours();
}

void GamePhysics::SortIntoCells(Fix64 largestRadius) {
    const int64_t cellSize = std::max((largestRadius * 2).Raw() >> Shift, SmallestCell) + 1;
    const int64_t cellsPerUnit = (int64_t{1} << 32) / cellSize;
    const auto cell = [cellsPerUnit](Fix64 value, Fix64 origin, int cellsCount) {
        const int64_t distance = std::clamp<int64_t>((value - origin).Raw() >> Shift, 0, Farthest);
        return static_cast<int>(std::min<int64_t>(distance * cellsPerUnit >> 32, cellsCount - 1));
    };

    Fix64 bottom = Fix64::MaxValue;
    for (const int i : inGrid_) bottom = Min(bottom, bodies_[i].Position.y);
    cellStarts_.assign(Columns * Rows + 1, 0);
    cellOf_.clear();
    for (const int i : inGrid_) {
        const Vec2 position = bodies_[i].Position;
        const int column = cell(position.x, -Constants::FieldHalfSize.x, Columns);
        cellOf_.push_back(cell(position.y, bottom, Rows) * Columns + column);
        ++cellStarts_[cellOf_.back() + 1];
    }
    for (int i = 0; i < Columns * Rows; ++i) cellStarts_[i + 1] += cellStarts_[i];
    sorted_.resize(inGrid_.size());
    // Filling moves every start to its cell's end, which is the next cell's start.
    for (std::size_t i = 0; i < inGrid_.size(); ++i) sorted_[cellStarts_[cellOf_[i]]++] = inGrid_[i];
    std::copy_backward(cellStarts_.begin(), cellStarts_.end() - 1, cellStarts_.end());
    cellStarts_[0] = 0;
}

void GamePhysics::PushNeighbours() {
    for (int row = 0; row < Rows; ++row) {
        for (int column = 0; column < Columns; ++column) {
            const int cell = row * Columns + column;
            const int end = cellStarts_[cell + 1];
            // The rest of this cell and the one to the right of it lie side by side; of the row above, three do.
            const int rightEnd = cellStarts_[column + 1 < Columns ? cell + 2 : cell + 1];
            const int aboveFirst = cell + Columns - (column > 0 ? 1 : 0);
            const int aboveLast = cell + Columns + (column + 1 < Columns ? 1 : 0);
            for (int i = cellStarts_[cell]; i < end; ++i) {
                for (int j = i + 1; j < rightEnd; ++j) PushPair(sorted_[i], sorted_[j]);
                if (row + 1 == Rows) continue;
                for (int j = cellStarts_[aboveFirst]; j < cellStarts_[aboveLast + 1]; ++j) {
                    PushPair(sorted_[i], sorted_[j]);
                }
            }
        }
    }
}

void GamePhysics::PushPair(int first, int second) {
    // Rounding makes a difference between the two, so it is always the earlier one that is pushed off the later.
    Body& a = bodies_[std::min(first, second)];
    Body& b = bodies_[std::max(first, second)];
    const Fix64 touching = a.Radius + b.Radius;
    Vec2 offset = a.Position - b.Position;
    if (Abs(offset.x) >= touching || Abs(offset.y) >= touching) return;
    if (offset.MagnitudeSqr() >= touching * touching) return;
    if (offset.x == Fix64::Zero) {
        // Enemies in one column are pushed apart sideways.
        offset += (a.Position.x >= Fix64::Zero ? Vec2::Right : Vec2::Left) * Constants::EnemyCollisionXMinThreshold;
    }
    const auto [direction, distance] = offset.NormalizedPair();
    const Vec2 push = direction * (touching - distance) * Constants::EnemyCollisionConvergence;
    // The smaller one moves further.
    a.Push += push * b.Radius / touching;
    b.Push += -push * a.Radius / touching;
}

}  // namespace battle
