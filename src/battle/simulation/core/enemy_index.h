#pragma once

#include <array>
#include <bit>
#include <cstdint>
#include <vector>

#include "battle/simulation/core/simulation_context.h"
#include "battle/simulation/math/vec2.h"

namespace battle {

class EnemyComponent;

/// Finds the enemies near a place without looking at all of them: for each strip of the field it knows who reaches
/// into it.
class EnemyIndex {
public:
    static constexpr int MaxEnemies = 4096;

    /// Places in the list of enemies.
    class Selection {
    public:
        /// Calls `visit(index)` in ascending order until it returns false.
        template <class Visit>
        void ForEach(Visit&& visit) const {
            for (std::size_t word = 0; word < wordsCount_; ++word) {
                for (uint64_t rest = words_[word]; rest != 0; rest &= rest - 1) {
                    if (!visit(word * 64 + static_cast<std::size_t>(std::countr_zero(rest)))) return;
                }
            }
        }

    private:
        friend class EnemyIndex;
        std::array<uint64_t, MaxEnemies / 64> words_;
        std::size_t wordsCount_ = 0;
    };

    explicit EnemyIndex(const ComponentList<EnemyComponent>& enemies) : enemies_(enemies) {}

    /// Enemies have moved, come or gone.
    void Invalidate() { isCurrent_ = false; }
    /// An enemy has become faster without moving.
    void IncludeSpeed(Fix64 speed) { highestSpeed_ = Max(highestSpeed_, speed); }

    /// The highest speed of any enemy, at least.
    Fix64 HighestSpeed() {
        Update();
        return highestSpeed_;
    }
    /// All enemies that reach into the rectangle, and perhaps some that don't.
    Selection FindNear(Vec2 low, Vec2 high);

private:
    static constexpr int Rows = 64;
    static constexpr int Columns = 32;

    void Update();
    uint64_t* Strip(int strip) { return strips_.data() + static_cast<std::size_t>(strip) * wordsCount_; }

    const ComponentList<EnemyComponent>& enemies_;
    /// For each row and then for each column of the field the enemies that reach into it, a bit each.
    std::vector<uint64_t> strips_;
    std::size_t wordsCount_ = 0;
    Fix64 highestSpeed_;
    bool isCurrent_ = false;
};

}  // namespace battle
