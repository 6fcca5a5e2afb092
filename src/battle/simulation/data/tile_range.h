#pragma once

#include <utility>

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
    TileRange(Vec2 heroPosition, BitmaskBig tiles)
        : heroCoord_(TileUtils::PosToCoord(heroPosition)), tiles_(std::move(tiles)) {}

    bool InRange(Vec2 position) const;

private:
    std::pair<int, int> heroCoord_;
    BitmaskBig tiles_;
    bool everything_ = false;
};

}  // namespace battle
