#pragma once

#include <cstdint>
#include <limits>

namespace engine {

// Conversions from floating point, defined for every value: what doesn't fit, and not-a-number, gives the most negative
// integer. Digits after the point are cut off.
constexpr std::int32_t ToInt32(double value) {
    return value > -2147483649.0 && value < 2147483648.0 ? static_cast<std::int32_t>(value)
                                                         : std::numeric_limits<std::int32_t>::min();
}
constexpr std::int64_t ToInt64(double value) {
    return value >= -9223372036854775808.0 && value < 9223372036854775808.0 ? static_cast<std::int64_t>(value)
                                                                            : std::numeric_limits<std::int64_t>::min();
}

// The nearest whole number; halves go to the even neighbour.
double RoundHalfToEven(double value);

// Whether two numbers differ by no more than single precision can't tell apart.
bool NearlyEqual(float a, float b);

}  // namespace engine
