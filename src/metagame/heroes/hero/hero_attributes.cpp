/*
 * Computes a hero's strength and the texts for its figures from two sets of numbers: Stats, which
 * DiceRollFactor scales, and FlatStats from gear, which are added unscaled. DPS is the base of the
 * attack figures, while the defence figures start from HP.
 */
#include "metagame/heroes/hero/hero_attributes.h"

#include "engine/core/numbers.h"
#include "foundation/util/composite_format.h"

namespace metagame {

namespace {

// Halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4.
std::int32_t Round(float value) {
    return engine::ToInt32(engine::RoundHalfToEven(value));
}

float ToFloat(std::int32_t value) {
    return static_cast<float>(value);
}

}  // namespace

// Figures are floats and evaluated from left to right: the server's are too.
float HeroAttributes::DPS() const {
    // The 10 joins two conversions, hundredths to points (/ 100) and milliseconds to seconds (*
    // 1000). Damage 5000, cooldown 2000, 2 instances and factor 3 give 5000 * 10 / 2000 = 25, then
    // 25 * 2 * 3 = 150.
    return ToFloat(Stats[Stats::Damage]) * 10.0f / ToFloat(Stats[Stats::AttackCooldown]) *
           ToFloat(Stats[Stats::Instances]) * ToFloat(DiceRollFactor);
}

std::int32_t HeroAttributes::PowerATK() const {
    const float chance = ToFloat(Stats[Stats::CritChance] + FlatStats[Stats::CritChance]) / 100.0f;
    const float multiplier = ToFloat(Stats[Stats::CritMultiplier] + FlatStats[Stats::CritMultiplier]) / 100.0f;
    // The average over plain and critical hits: a chance of 20% and a multiplier of 150% give 0.8
    // + 0.2 * 1.5 = 1.1. Gear damage is already per second, so it joins after DPS but still
    // profits from criticals.
    return Round((1.0f - chance + chance * multiplier) * (DPS() + ToFloat(FlatStats[Stats::Damage])));
}

std::int32_t HeroAttributes::PowerDEF() const {
    const double hp = ToFloat(Stats[Stats::HP]) / 100.0f;
    return engine::ToInt32(DiceRollFactor * hp + FlatStats[Stats::HP] + 0.5);
}

std::int32_t HeroAttributes::VisualDPS() const {
    return Round(DPS() + ToFloat(FlatStats[Stats::Damage]));
}

std::int32_t HeroAttributes::VisualDefense() const {
    return Round(ToFloat(Stats[Stats::HP]) / 100.0f * ToFloat(DiceRollFactor) + ToFloat(FlatStats[Stats::HP]));
}

std::string HeroAttributes::VisualStatsText(std::size_t stat) const {
    using foundation::FormatText;
    // The checked access comes first and throws for an index out of range, which also guards the
    // unchecked ones after it.
    const std::int32_t total = Stats.at(stat) + FlatStats[stat];
    switch (stat) {
        case Stats::HP:
            // The hero's own part is rounded before gear's whole points are added.
            return FormatText("{0:N0}",
                              Round(ToFloat(Stats[stat]) / 100.0f * ToFloat(DiceRollFactor)) + FlatStats[stat]);
        case Stats::Damage: {
            // Gear adds damage in a second; a hit has its share of it.
            const float flat = ToFloat(FlatStats[stat] * Stats[Stats::AttackCooldown]) / 1000.0f;
            // With 30 from gear, cooldown 2000 and 2 instances, flat is 60 and each hit gets 30;
            // damage 5000 at factor 3 adds 150, so the text shows 180.
            return FormatText("{0:N0}", Round(flat / ToFloat(Stats[Stats::Instances]) +
                                              ToFloat(Stats[stat]) / 100.0f * ToFloat(DiceRollFactor)));
        }
        case Stats::AttackCooldown:
            return FormatText("{0:N1}s", ToFloat(Stats[stat]) / 1000.0f);
        case Stats::CritChance:
            return FormatText("{0:N0}%", total);
        case Stats::CritMultiplier:
            // A plain hit counts as 100, so a total of 150 shows as the extra 50.
            return FormatText("+{0:N0}%", total - 100);
        default:
            return FormatText("{0:N0}", total);
    }
}

}  // namespace metagame
