#include "battle/simulation/core/game_physics.h"

#include <algorithm>
#include <functional>

#include "battle/components/enemies/enemy_component.h"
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

/// Whether two bodies may touch is found in units of 2^-22, of which 64-bit squares have room for all that can.
constexpr int CoarseShift = 10;
uint64_t Coarse(Fix64 value) {
    return static_cast<uint64_t>(value.Raw() >> CoarseShift);
}

}  // namespace

void GamePhysics::ResolveEnemiesCollision() {
    for (const Team team : {Team::Home, Team::Visitor}) {
        bodies_.clear();
        for (EnemyComponent* enemy : entityPool_.GetEnemyComponentByTeam(team)) {
            if (!enemy->EnemyData().IsCollidable) continue;
            bodies_.push_back(
                {enemy->Position(), enemy->Radius() * Constants::EnemyCollisionRadiusMult, Vec2::Zero, enemy});
        }
        PushApart();
        for (const Body& body : bodies_) body.Enemy->SetCollisionResolutionForce(body.Push);
    }
    const auto& enemies = entityPool_.EnemyComponents();
    for (std::size_t i = 0; i < enemies.size(); ++i) {
        if (enemies[i]->EnemyData().IsCollidable) enemies[i]->ApplyCollisionResolutionForce();
    }
}

/// Pushes are sums, and nothing moves while they are made: the pairs can come in any order. Looking only at neighbours
/// keeps the cost in line with the number of enemies instead of its square.
void GamePhysics::PushApart() {
    if (bodies_.empty()) return;
    // A few large ones would make the cells too wide for all others; these are compared with everybody.
    const Fix64 largestInGrid = CommonRadius();
    placed_.clear();
    large_.clear();
    for (std::size_t i = 0; i < bodies_.size(); ++i) {
        const Body& body = bodies_[i];
        // Two more for what rounding took off each.
        const Placed placed{Coarse(body.Position.x), Coarse(body.Position.y), Coarse(body.Radius) + 2,
                            static_cast<int>(i), 0};
        (body.Radius <= largestInGrid ? placed_ : large_).push_back(placed);
    }
    touchingCount_ = 0;
    for (std::size_t i = 0; i < large_.size(); ++i) {
        AddTouching(large_[i], placed_);
        AddTouching(large_[i], std::span(large_).subspan(i + 1));
    }
    if (placed_.size() <= FewBodies) {
        for (std::size_t i = 0; i < placed_.size(); ++i) AddTouching(placed_[i], std::span(placed_).subspan(i + 1));
    } else {
        SortIntoCells(largestInGrid);
        FindTouching();
    }
    for (std::size_t i = 0; i < touchingCount_; ++i) PushPair(touching_[i].first, touching_[i].second);
}

Fix64 GamePhysics::CommonRadius() {
    constexpr std::size_t Few = 8;
    if (bodies_.size() <= FewBodies) return Fix64::MaxValue;
    radii_.clear();
    for (const Body& body : bodies_) radii_.push_back(body.Radius);
    std::ranges::nth_element(radii_, radii_.begin() + Few, std::greater());
    return radii_[Few];
}

void GamePhysics::SortIntoCells(Fix64 largestRadius) {
    Fix64 bottom = Fix64::MaxValue;
    for (const Body& body : bodies_) bottom = Min(bottom, body.Position.y);
    const int64_t cellSize = std::max((largestRadius * 2).Raw() >> Shift, SmallestCell) + 1;
    const int64_t cellsPerUnit = (int64_t{1} << 32) / cellSize;
    const auto cell = [cellsPerUnit](Fix64 value, Fix64 origin, int cellsCount) {
        const int64_t distance = std::clamp<int64_t>((value - origin).Raw() >> Shift, 0, Farthest);
        return static_cast<int>(std::min<int64_t>(distance * cellsPerUnit >> 32, cellsCount - 1));
    };

    cellStarts_.assign(Columns * Rows + 1, 0);
    for (Placed& body : placed_) {
        const Vec2 position = bodies_[body.Index].Position;
        const int column = cell(position.x, -Constants::FieldHalfSize.x, Columns);
        body.Cell = cell(position.y, bottom, Rows) * Columns + column;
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
    const auto between = [this](int first, int last) {
        return std::span(sorted_).subspan(static_cast<std::size_t>(first), static_cast<std::size_t>(last - first));
    };
    const auto count = static_cast<int>(sorted_.size());
    for (int i = 0; i < count; ++i) {
        const Placed& body = sorted_[i];
        const int column = body.Cell % Columns;
        const int left = column > 0 ? 1 : 0;
        const int right = column + 1 < Columns ? 1 : 0;
        // The rest of the cell and the one to its right lie side by side, and so do the three in the row above.
        AddTouching(body, between(i + 1, cellStarts_[body.Cell + right + 1]));
        const int above = body.Cell + Columns;
        if (above < Columns * Rows)
            AddTouching(body, between(cellStarts_[above - left], cellStarts_[above + right + 1]));
    }
}

void GamePhysics::AddTouching(const Placed& body, std::span<const Placed> others) {
    // Half of the neighbours touch and half don't, which no processor can foresee: every pair is written down, and
    // kept by moving on behind it. The test errs on the side of touching, where PushPair looks closer.
    const std::size_t needed = touchingCount_ + others.size();
    if (needed > touching_.size()) touching_.resize(needed * 2);
    std::size_t count = touchingCount_;
    for (const Placed& other : others) {
        const uint64_t x = body.X - other.X;
        const uint64_t y = body.Y - other.Y;
        const uint64_t reach = body.Reach + other.Reach;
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
