#include "foundation/async/network_utils.h"

#include <algorithm>
#include <random>

namespace foundation::NetworkUtils {

std::int32_t CalculateRetryBackoff(std::int32_t retry, std::int32_t cap) {
    const std::int64_t power = std::int64_t{1} << (std::clamp(retry, 0, 40) + 1);
    const auto half = static_cast<std::int32_t>(std::min<std::int64_t>(power, std::max(cap, 2)) / 2);
    std::random_device random;
    return std::uniform_int_distribution(half, 2 * half - 1)(random);
}

}  // namespace foundation::NetworkUtils
