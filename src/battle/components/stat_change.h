#pragma once

#include "battle/simulation/math/fix64_modifiable.h"

namespace battle {

/// A change of one value that lasts as long as whatever caused it: status effects and skills apply and revert it.
struct StatChange {
    Fix64 Base{};      ///< added to the value's base
    Fix64 Absolute{};  ///< added to its additive part
    Fix64 Percent{};   ///< added to its factor; 0.1 means ten percent

    void Apply(Fix64Modifiable& value) const {
        value.AddBaseValue(Base);
        value.AddAbsolute(Absolute);
        value.AddPercent(Percent);
    }
    void Revert(Fix64Modifiable& value) const {
        value.RemoveBaseValue(Base);
        value.RemoveAbsolute(Absolute);
        value.RemovePercent(Percent);
    }
};

}  // namespace battle
