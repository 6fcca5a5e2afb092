/*
 * Computes a random, capped waiting time that doubles with each retry.
 */
#include "foundation/async/network_utils.h"

#include <algorithm>

#include "engine/device/random_bits.h"

namespace foundation::NetworkUtils {

std::int32_t CalculateRetryBackoff(std::int32_t retry, std::int32_t cap) {
    // The clamp keeps the shift between 1 and 41, within 64 bits.
    const std::int64_t power = std::int64_t{1} << (std::clamp(retry, 0, 40) + 1);
    // Retry 3 with cap 60 gives half 8 and a result from 8 to 15; retry 10 gives 30 to 59. A cap
    // of at least 2 keeps half from being 0, which the remainder below could not take.
    const auto half = static_cast<std::int32_t>(std::min<std::int64_t>(power, std::max(cap, 2)) / 2);
    return half + static_cast<std::int32_t>(engine::RandomBits() % static_cast<std::uint64_t>(half));
}

}  // namespace foundation::NetworkUtils
