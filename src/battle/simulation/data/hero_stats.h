#pragma once

#include <span>
#include <string_view>

#include "base/record.h"
#include "battle/simulation/math/fix64_modifiable.h"

namespace battle {

/// A hero's modifiable values.
struct HeroStats {
    static constexpr int ValuesCount = 8;

    HeroStats() = default;
    /// Hp, Damage, AttacksPerSec, AttackSpeed, CritChance, CritMultiplier, EnergyRecovery, Radius.
    explicit HeroStats(std::span<const Fix64, ValuesCount> values);

    Fix64Modifiable Hp;
    Fix64Modifiable Damage;
    Fix64Modifiable AttacksPerSec;
    /// Factor of the projectiles' speed.
    Fix64Modifiable AttackSpeed;
    /// Heroes have no range value of their own, so this one is 0 for all of them.
    Fix64Modifiable Range;
    Fix64Modifiable CritChance;
    Fix64Modifiable CritMultiplier;
    Fix64Modifiable EnergyRecovery;
    Fix64Modifiable Radius;
    Fix64Modifiable Penetration{1};
    Fix64Modifiable PenetrationDecay{1};
    Fix64Modifiable MultiCast{1};
    Fix64Modifiable ReCast{1};

    /// A stat by its lower-case name; Range and Radius have none. Throws std::invalid_argument for another text.
    Fix64Modifiable& GetModifiable(std::string_view name);
    /// The same, or nothing.
    Fix64Modifiable* FindModifiable(std::string_view name);

    FIELDS(Hp, Damage, AttacksPerSec, AttackSpeed, Range, CritChance, CritMultiplier, EnergyRecovery, Radius,
           Penetration, PenetrationDecay, MultiCast, ReCast)
};

}  // namespace battle
