/*
 * Stores a bounded number as base, factor and extra, and caches the clamped result so that reads
 * only return a field. Each Add or Remove call changes one part and then refreshes the cache
 * through ResetCurrentValue. Factor and extra are stored unclamped, so an overshoot is undone by
 * the matching Remove call.
 */
#pragma once

#include "battle/simulation/math/fix64.h"

namespace battle {

/// A stat that buffs, effects and skills raise and lower: base × factor + extra, kept within its bounds.
class Fix64Modifiable {
public:
    explicit constexpr Fix64Modifiable(Fix64 base = {}, Fix64 lowest = Fix64::MinValue, Fix64 highest = Fix64::MaxValue)
        : lowest_(lowest), highest_(highest), base_(base) {
        ResetCurrentValue();
    }

    constexpr Fix64 Value() const { return current_; }
    constexpr operator Fix64() const { return current_; }
    /// The next whole number below the current value.
    constexpr int32_t ToInt() const { return current_.ToInt(); }
    constexpr Fix64 BaseValue() const { return base_; }
    constexpr Fix64 Factor() const { return factor_; }
    constexpr Fix64 Extra() const { return extra_; }

    // The base itself is clamped, so an overshoot is lost: with base 10 and highest 15, adding 10
    // and removing 10 leaves 5.
    constexpr void AddBaseValue(Fix64 amount) {
        base_ = Clamp(base_ + amount, lowest_, highest_);
        ResetCurrentValue();
    }
    constexpr void RemoveBaseValue(Fix64 amount) {
        base_ = Clamp(base_ - amount, lowest_, highest_);
        ResetCurrentValue();
    }
    constexpr void AddAbsolute(Fix64 amount) {
        extra_ += amount;
        ResetCurrentValue();
    }
    constexpr void RemoveAbsolute(Fix64 amount) {
        extra_ -= amount;
        ResetCurrentValue();
    }
    // Fractions add up and don't compound: 0.2 given twice makes the factor 1.4, not 1.44.
    constexpr void AddPercent(Fix64 fraction) {
        factor_ += fraction;
        ResetCurrentValue();
    }
    constexpr void RemovePercent(Fix64 fraction) {
        factor_ -= fraction;
        ResetCurrentValue();
    }
    constexpr void ResetCurrentValue() { current_ = Clamp(base_ * factor_ + extra_, lowest_, highest_); }

private:
    Fix64 lowest_;
    Fix64 highest_;
    Fix64 base_;
    Fix64 current_;
    Fix64 extra_;
    Fix64 factor_ = Fix64::One;
};

}  // namespace battle
