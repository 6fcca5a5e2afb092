#pragma once

#include "battle/simulation/data/named_enum.h"

namespace battle {

BATTLE_ENUM(SimulationState, uint64_t, None = 0, Running = 1024, Ended = 32768)
BATTLE_FLAGS(SimulationState)

}  // namespace battle
