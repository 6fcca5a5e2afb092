#pragma once

#include <cstdint>

namespace metagame {

// A club's badge: a shape, a symbol and a pattern, each an id of the tables of club badge parts; -1 for a part that
// isn't set.
struct ClubBadgeInfo {
    static ClubBadgeInfo FromMask(std::uint64_t mask);
    // How it is stored and sent: the ids in groups of 7 bits, each plus 1.
    std::uint64_t ToMask() const;
    bool operator==(const ClubBadgeInfo&) const = default;

    std::int32_t ShapeId = 0;
    std::int32_t SymbolId = 0;
    std::int32_t PatternId = 0;
};

}  // namespace metagame
