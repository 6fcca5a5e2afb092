#pragma once

#include <cstdint>

#include "engine/core/numbers.h"

namespace foundation::MathUtils {

// Adds a half and cuts: 2.5 gives 3, -1.2 gives 0, -1.7 gives -1.
inline std::int32_t RoundToInt(float x) {
    return engine::ToInt32(x + 0.5f);
}

// x times itself, y times; 1 for y below 1.
inline float Pow(float x, std::int32_t y) {
    float power = 1;
    for (std::int32_t i = 0; i < y; ++i) power *= x;
    return power;
}

}  // namespace foundation::MathUtils
