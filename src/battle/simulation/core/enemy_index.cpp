/*
 * Finds the enemies near a rectangle without testing each one's position. Update gives every enemy
 * a bit, by its place in the list, in each row and column strip that its extent touches. FindNear
 * joins the strips under the rectangle and keeps the enemies found in both directions.
 */
#include "battle/simulation/core/enemy_index.h"

#include <algorithm>

#include "battle/components/enemies/enemy_component.h"

namespace battle {

namespace {

// Whoever stands farther out counts for the outermost strip.

int RowOf(Fix64 y, int rows) {
    // Rows are half a unit deep and start at -4: y = 1.3 gives 2 + 8 = 10. The shift rounds down
    // below zero too, so -0.25 gives 7.
    return static_cast<int>(std::clamp<int64_t>((y.Raw() >> (Fix64::FractionalPlaces - 1)) + 8, 0, rows - 1));
}

int ColumnOf(Fix64 x, int columns) {
    // Columns are a quarter unit wide: x = 0.3 gives 1 + 16 = 17.
    return static_cast<int>(std::clamp<int64_t>((x.Raw() >> (Fix64::FractionalPlaces - 2)) + 16, 0, columns - 1));
}

}  // namespace

void EnemyIndex::Update() {
    if (isCurrent_) return;
    isCurrent_ = true;
    const std::size_t count = enemies_.size();
    // Rounded up, so 65 enemies take two words.
    wordsCount_ = (count + 63) / 64;
    strips_.assign((Rows + Columns) * wordsCount_, 0);
    highestSpeed_ = Fix64::Zero;
    for (std::size_t i = 0; i < count; ++i) {
        const EnemyComponent& enemy = *enemies_[i];
        const Vec2 position = enemy.Position();
        const Fix64 radius = Abs(enemy.Radius());
        highestSpeed_ = Max(highestSpeed_, enemy.Stats().Speed);
        const std::size_t word = i / 64;
        const uint64_t bit = uint64_t{1} << (i % 64);
        const int lastRow = RowOf(position.y + radius, Rows);
        for (int row = RowOf(position.y - radius, Rows); row <= lastRow; ++row) Strip(row)[word] |= bit;
        const int lastColumn = ColumnOf(position.x + radius, Columns);
        for (int column = ColumnOf(position.x - radius, Columns); column <= lastColumn; ++column) {
            Strip(Rows + column)[word] |= bit;
        }
    }
}

// The result is coarse: for y from 1 to 2 it takes rows 10 to 12, so an enemy starting at 2.3 can
// be included.
EnemyIndex::Selection EnemyIndex::FindNear(Vec2 low, Vec2 high) {
    Update();
    Selection near;
    near.wordsCount_ = wordsCount_;
    // Only the first wordsCount_ words are filled and read.
    std::array<uint64_t, MaxEnemies / 64> inColumns;
    const auto collect = [this](uint64_t* words, int first, int last) {
        std::fill_n(words, wordsCount_, 0);
        for (int strip = first; strip <= last; ++strip) {
            for (std::size_t i = 0; i < wordsCount_; ++i) words[i] |= Strip(strip)[i];
        }
    };
    collect(near.words_.data(), RowOf(low.y, Rows), RowOf(high.y, Rows));
    collect(inColumns.data(), Rows + ColumnOf(low.x, Columns), Rows + ColumnOf(high.x, Columns));
    for (std::size_t i = 0; i < wordsCount_; ++i) near.words_[i] &= inColumns[i];
    return near;
}

}  // namespace battle
