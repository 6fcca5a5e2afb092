#pragma once

#include <cstdint>
#include <string>

#include "base/named_enum.h"

namespace metagame {

// How far a hero or a piece of gear has risen. Numbered as in the server's messages.
NAMED_ENUM(TierType, std::int32_t, X, C, R, Rx, E, Ex, L, Lx, M, Mx, A, A1, A2, A3, A4, A5)

// The plain tier that a tier belongs to: R for Rx, A for A3.
constexpr TierType ToInitialTier(TierType tier) {
    if (tier >= TierType::A) return TierType::A;
    return tier < TierType::R ? tier : static_cast<TierType>(static_cast<std::int32_t>(tier) & ~1);
}

// The tier's badge: "tierRx".
inline std::string ToTierAsset(TierType tier) {
    return "tier" + base::ToText(tier);
}

}  // namespace metagame
