#include "battle/simulation/data/tile_range.h"

namespace battle {

bool TileRange::InRange(Vec2 position) const {
    if (everything_) return true;
    const auto [x, y] = TileUtils::PosToCoord(position);
    // An offset beyond the row's end runs into the next row.
    const int64_t tile = (int64_t{x} - heroCoord_.first) + 9 * (int64_t{y} - heroCoord_.second) + 29;
    return tile >= 0 && tile < tiles_.MaxCount() && tiles_.HasBit(static_cast<int>(tile));
}

}  // namespace battle
