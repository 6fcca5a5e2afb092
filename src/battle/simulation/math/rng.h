#pragma once

#include <cstdint>

#include "battle/simulation/math/fix64.h"

namespace battle {

/// The only source of chance in a battle. The order in which its numbers are drawn is part of the battle's outcome.
class Rng {
public:
    /// Only the low 31 bits of the seed count.
    explicit Rng(uint64_t seed) : seed_(seed & Mask), current_(seed_) {}

    uint64_t Seed() const { return seed_; }
    uint64_t CurrentValue() const { return current_; }

    /// 0 to 2147483647.
    int32_t GenInt() { return static_cast<int32_t>(Next()); }
    /// 0 up to, but not, 1.
    Fix64 Gen() { return Fix64::FromRaw(static_cast<int64_t>(Next() << 1)); }
    /// Between the two values, in whichever order they come.
    Fix64 Gen(Fix64 a, Fix64 b);
    /// A draw from the standard normal distribution; takes two steps.
    Fix64 GenNormal();
    Fix64 GenNormal(Fix64 mean, Fix64 deviation) { return mean + deviation * GenNormal(); }

private:
    static constexpr uint64_t Mask = 0x7FFFFFFF;

    uint64_t Next() { return current_ = (current_ * 1103515245 + 12345) & Mask; }

    uint64_t seed_;
    uint64_t current_;
};

}  // namespace battle
