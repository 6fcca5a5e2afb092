#pragma once

#include <cstdint>

#include "battle/simulation/data/named_enum.h"

namespace metagame {

// How far a hero or a piece of gear has risen. Numbered as in the server's messages.
BATTLE_ENUM(TierType, std::int32_t, X, C, R, Rx, E, Ex, L, Lx, M, Mx, A, A1, A2, A3, A4, A5)

}  // namespace metagame
