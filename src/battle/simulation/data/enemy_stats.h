#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "base/record.h"
#include "battle/simulation/math/fix64_modifiable.h"

namespace battle {

/// An enemy's hit points and modifiable values.
struct EnemyStats {
    static constexpr int ValuesCount = 4;
    /// Leaves room for percents of hit points in 64 bits.
    static constexpr int64_t MaxHitPoints = 10'000'000'000'000'000;

    EnemyStats() = default;
    /// Damage, AtkCooldown (seconds), Speed (field units a second), Range (field units).
    EnemyStats(int64_t baseHp, int64_t maxHp, const std::array<Fix64, ValuesCount>& values);

    int64_t BaseHP = 0;
    /// What an enemy starts with.
    int64_t MaxHP = 0;
    Fix64Modifiable Damage;
    Fix64Modifiable AtkCooldown;
    Fix64Modifiable Speed;
    Fix64Modifiable Range;

    /// The same values without their modifiers.
    EnemyStats Clone() const { return {BaseHP, MaxHP, values_}; }
    /// Makes the enemy `multiplier` times as strong and as tough.
    void ApplyTickMultiplier(Fix64 multiplier);

    /// A stat by its lower-case name. Throws std::invalid_argument for another text.
    Fix64Modifiable& GetModifiable(std::string_view name);
    /// The same, or nothing.
    Fix64Modifiable* FindModifiable(std::string_view name);

    FIELDS(BaseHP, MaxHP, Damage, AtkCooldown, Speed, Range)

private:
    std::array<Fix64, ValuesCount> values_{};
};

}  // namespace battle
