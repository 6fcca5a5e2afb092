#pragma once

#include <cstdint>

#include "foundation/time/date_time.h"

namespace foundation {

// A moment as the clocks around the player show it, of kind Local.
DateTime ToLocalTime(std::int64_t timestamp);
// The moment at which the player's own day began that holds another one.
std::int64_t LocalMidnight(std::int64_t timestamp);

}  // namespace foundation
