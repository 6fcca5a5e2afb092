#pragma once

#include <cstdint>

namespace foundation::NetworkUtils {

// Seconds to wait before the next attempt to connect: doubling from one attempt to the next up to the cap, and random
// within the upper half, so that players who lost the same server don't all return at the same moment.
// `retry` is the number of attempts made so far.
std::int32_t CalculateRetryBackoff(std::int32_t retry, std::int32_t cap);

}  // namespace foundation::NetworkUtils
