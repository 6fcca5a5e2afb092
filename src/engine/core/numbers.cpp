#include "engine/core/numbers.h"

#include <algorithm>
#include <cmath>

namespace engine {

double RoundHalfToEven(double value) {
    return std::nearbyint(value);  // as everybody rounds by default; nothing here changes that
}

bool NearlyEqual(float a, float b) {
    constexpr float smallest = std::numeric_limits<float>::denorm_min();
    return std::abs(b - a) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), smallest * 8);
}

}  // namespace engine
