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
/// So few are sooner compared with each other than sorted into cells.
constexpr std::size_t FewBodies = 40;

/// Whole units of 2^-22, of which a 64-bit square has room for all that can touch.
constexpr int DistanceShift = 10;
uint64_t Distance(Fix64 a, Fix64 b) {
    const Fix64 difference = a - b;
    const int64_t sign = difference.Raw() >> 63;
    return static_cast<uint64_t>((difference.Raw() ^ sign) >> DistanceShift);
}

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
    placed_.clear();
    const auto count = static_cast<int>(bodies_.size());
    for (int i = 0; i < count; ++i) {
        if (bodies_[i].Radius <= largestInGrid) {
            placed_.push_back({bodies_[i].Position, bodies_[i].Radius, i, 0});
            continue;
        }
        for (int other = 0; other < count; ++other) {
            // Two large ones meet once.
            if (other < i || (other > i && bodies_[other].Radius <= largestInGrid)) PushPair(other, i);
        }
    }
    touchingCount_ = 0;
    if (placed_.size() <= FewBodies) {
        std::swap(placed_, sorted_);
        const auto placedCount = static_cast<int>(sorted_.size());
        for (int i = 0; i < placedCount; ++i) AddTouching(sorted_[i], i + 1, placedCount);
    } else {
        SortIntoCells();
        FindTouching();
    }
    for (std::size_t i = 0; i < touchingCount_; ++i) PushPair(touching_[i].first, touching_[i].second);
}

void GamePhysics::SortIntoCells() {
    Fix64 largestRadius;
    Fix64 bottom = Fix64::MaxValue;
    for (const Placed& body : placed_) {
        largestRadius = Max(largestRadius, body.Radius);
        bottom = Min(bottom, body.Position.y);
    }
    const int64_t cellSize = std::max((largestRadius * 2).Raw() >> Shift, SmallestCell) + 1;
    const int64_t cellsPerUnit = (int64_t{1} << 32) / cellSize;
    const auto cell = [cellsPerUnit](Fix64 value, Fix64 origin, int cellsCount) {
        const int64_t distance = std::clamp<int64_t>((value - origin).Raw() >> Shift, 0, Farthest);
        return static_cast<int>(std::min<int64_t>(distance * cellsPerUnit >> 32, cellsCount - 1));
    };

    cellStarts_.assign(Columns * Rows + 1, 0);
    for (Placed& body : placed_) {
        const int column = cell(body.Position.x, -Constants::FieldHalfSize.x, Columns);
        body.Cell = cell(body.Position.y, bottom, Rows) * Columns + column;
        ++cellStarts_[body.Cell + 1];
    }
    for (int i = 0; i < Columns * Rows; ++i) cellStarts_[i + 1] += cellStarts_[i];
    sorted_.resize(placed_.size());
    // Filling moves every start to its cell's end, which is the next cell's start.
    for (const Placed& body : placed_) sorted_[cellStarts_[body.Cell]++] = body;
    std::copy_backward(cellStarts_.begin(), cellStarts_.end() - 1, cellStarts_.end());
    cellStarts_[0] = 0;
}

void GamePhysics::FindTouching() {
    const auto count = static_cast<int>(sorted_.size());
    for (int i = 0; i < count; ++i) {
        const Placed& body = sorted_[i];
        const int column = body.Cell % Columns;
        const int left = column > 0 ? 1 : 0;
        const int right = column + 1 < Columns ? 1 : 0;
        // The rest of the cell and the one to its right lie side by side, and so do the three in the row above.
        AddTouching(body, i + 1, cellStarts_[body.Cell + right + 1]);
        const int above = body.Cell + Columns;
        if (above < Columns * Rows) AddTouching(body, cellStarts_[above - left], cellStarts_[above + right + 1]);
    }
}

void GamePhysics::AddTouching(const Placed& body, int first, int last) {
    // Half of the neighbours touch and half don't, which no processor can foresee: every pair is written down, and
    // kept by moving on behind it. The test errs on the side of touching, where PushPair looks closer.
    std::size_t count = touchingCount_;
    const std::size_t needed = count + static_cast<std::size_t>(std::max(last - first, 0));
    if (needed > touching_.size()) touching_.resize(needed * 2);
    for (int i = first; i < last; ++i) {
        const Placed& other = sorted_[i];
        const uint64_t x = Distance(body.Position.x, other.Position.x);
        const uint64_t y = Distance(body.Position.y, other.Position.y);
        const uint64_t reach = (static_cast<uint64_t>((body.Radius + other.Radius).Raw()) >> DistanceShift) + 1;
        touching_[count] = {body.Index, other.Index};
        count += x * x + y * y <= reach * reach ? 1 : 0;
    }
    touchingCount_ = count;
}

void GamePhysics::PushPair(int first, int second) {
    constexpr auto Multiply = Fix64::MultiplySmall;
    const auto multiply = [](Vec2 vector, Fix64 factor) -> Vec2 {
        return {Multiply(vector.x, factor), Multiply(vector.y, factor)};
    };
    // Rounding makes a difference between the two, so it is always the earlier one that is pushed off the later.
    Body& a = bodies_[std::min(first, second)];
    Body& b = bodies_[std::max(first, second)];
    const Fix64 touching = a.Radius + b.Radius;
    Vec2 offset = a.Position - b.Position;
    if (Abs(offset.x) >= touching || Abs(offset.y) >= touching) return;
    if (Multiply(offset.x, offset.x) + Multiply(offset.y, offset.y) >= Multiply(touching, touching)) return;
    if (offset.x == Fix64::Zero) {
        // Enemies in one column are pushed apart sideways.
        offset.x = a.Position.x >= Fix64::Zero ? Constants::EnemyCollisionXMinThreshold
                                               : -Constants::EnemyCollisionXMinThreshold;
    }
    const auto [direction, distance] = offset.NormalizedPair();
    const Vec2 push = multiply(multiply(direction, touching - distance), Constants::EnemyCollisionConvergence);
    // The smaller one moves further. Most pairs are of the same sizes as the pair before.
    if (byTouching_.Value() != touching) byTouching_ = Fix64Divisor(touching);
    const Vec2 pushA = multiply(push, b.Radius);
    const Vec2 pushB = multiply(-push, a.Radius);
    a.Push += Vec2{pushA.x / byTouching_, pushA.y / byTouching_};
    b.Push += Vec2{pushB.x / byTouching_, pushB.y / byTouching_};
}

}  // namespace battle
