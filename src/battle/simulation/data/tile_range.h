#pragma once

#include <cstdint>
#include <utility>

#include "battle/simulation/core/constants.h"
#include "battle/simulation/math/bitmask_big.h"
#include "battle/simulation/math/vec2.h"

namespace battle {

/// The grid on which attack ranges are drawn: rows of 9 tiles, with the hero on tile 29.
namespace TileUtils {

inline constexpr int TileMaxValue = 135;

constexpr std::pair<int, int> PosToCoord(Vec2 position) {
    return {(position.x + Fix64(5) / 2).ToInt(), (position.y + 3).ToInt()};
}
constexpr int CoordToTile(int x, int y) {
    return static_cast<int>(static_cast<uint32_t>(y) * 9 + static_cast<uint32_t>(x) + 29);
}

}  // namespace TileUtils

/// The tiles around a hero that its attacks reach.
class TileRange {
public:
    /// Reaches everything.
    TileRange() : everything_(true) {}
    TileRange(Vec2 heroPosition, BitmaskBig tiles) : heroTile_(TileOf(heroPosition)), tiles_(std::move(tiles)) {}

    bool InRange(Vec2 position) const {
        if (everything_) return true;
        // An offset beyond the row's end runs into the next row.
        const int64_t tile = TileOf(position) - heroTile_ + 29;
        return tile >= 0 && tile < tiles_.MaxCount() && tiles_.HasBit(static_cast<int>(tile));
    }

private:
    static constexpr int64_t TileOf(Vec2 position) {
        const auto [x, y] = TileUtils::PosToCoord(position);
        // Whoever is pressed to the right wall stands in the last column, as in the first one at the left wall.
        const int beyond = position.x == Constants::FieldHalfSize.x ? 1 : 0;
        return x - beyond + 9 * int64_t{y};
    }

    int64_t heroTile_ = 0;
    BitmaskBig tiles_;
    bool everything_ = false;
};

}  // namespace battle
