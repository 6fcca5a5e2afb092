#pragma once

#include "battle/simulation/math/fix64.h"

namespace battle {

/// A range of values, both ends included.
struct Interval {
    Fix64 Min = Fix64::MinValue;
    Fix64 Max = Fix64::MaxValue;

    constexpr bool Contains(Fix64 value) const { return Min <= value && value <= Max; }
};

}  // namespace battle
