/*
 * Packs a badge's three ids into one number and back: ids 0, 1 and 2 give 1 + 256 + 49152 = 49409.
 */
#include "metagame/framework/player/club_badge_info.h"

namespace metagame {

ClubBadgeInfo ClubBadgeInfo::FromMask(std::uint64_t mask) {
    const auto part = [mask](int shift) { return static_cast<std::int32_t>(mask >> shift & 127) - 1; };
    return {part(0), part(7), part(14)};
}

// Ids have to lie between -1 and 126, as 127 would carry into the next group.
std::uint64_t ClubBadgeInfo::ToMask() const {
    const auto part = [](std::int32_t id, int shift) { return static_cast<std::uint64_t>(id + 1) << shift; };
    return part(ShapeId, 0) + part(SymbolId, 7) + part(PatternId, 14);
}

}  // namespace metagame
