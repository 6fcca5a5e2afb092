#pragma once

#include <cstdint>

#include "battle/simulation/math/fix64.h"

namespace battle {

/// A positive number by which several others are divided. The quotients are those of `/`, bit for bit, but for small
/// dividends they cost a multiplication each.
class Fix64Divisor {
public:
    explicit Fix64Divisor(Fix64 value)
        : value_(value), reciprocal_(~uint64_t{0} / static_cast<uint64_t>(value.Raw())) {}

    Fix64 Value() const { return value_; }

    friend Fix64 operator/(Fix64 dividend, const Fix64Divisor& divisor) {
        const bool negative = dividend < Fix64::Zero;
        const auto magnitude = static_cast<uint64_t>(negative ? -dividend.Raw() : dividend.Raw());
        if (magnitude >> 31 != 0) return dividend / divisor.value_;
        __extension__ typedef unsigned __int128 UInt128;
        const uint64_t numerator = magnitude << 33;
        const auto raw = static_cast<uint64_t>(divisor.value_.Raw());
        // At most one too small.
        auto quotient = static_cast<uint64_t>((static_cast<UInt128>(numerator) * divisor.reciprocal_) >> 64);
        if (numerator - quotient * raw >= raw) ++quotient;
        const auto rounded = static_cast<int64_t>((quotient + 1) >> 1);
        return Fix64::FromRaw(negative ? -rounded : rounded);
    }

private:
    Fix64 value_;
    uint64_t reciprocal_;
};

}  // namespace battle
