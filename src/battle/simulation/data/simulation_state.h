/*
 * Defines the battle's states as single bits, so several can be tested at once.
 */
#pragma once

#include "base/named_enum.h"

namespace battle {

NAMED_ENUM(SimulationState, uint64_t, None = 0, Running = 1024, Ended = 32768)
ENUM_FLAGS(SimulationState)

}  // namespace battle
