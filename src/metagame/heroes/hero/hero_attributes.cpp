#include "metagame/heroes/hero/hero_attributes.h"

#include "engine/core/numbers.h"
#include "foundation/util/composite_format.h"

namespace metagame {

namespace {

std::int32_t Round(float value) {
    return engine::ToInt32(engine::RoundHalfToEven(value));
}

float ToFloat(std::int32_t value) {
    return static_cast<float>(value);
}

}  // namespace

// Figures are floats and evaluated from left to right: the server's are too.
float HeroAttributes::DPS() const {
    return ToFloat(Stats[Stats::kDamage]) * 10.0f / ToFloat(Stats[Stats::kAttackCooldown]) *
           ToFloat(Stats[Stats::kInstances]) * ToFloat(DiceRollFactor);
}

std::int32_t HeroAttributes::PowerATK() const {
    const float chance = ToFloat(Stats[Stats::kCritChance] + FlatStats[Stats::kCritChance]) / 100.0f;
    const float multiplier = ToFloat(Stats[Stats::kCritMultiplier] + FlatStats[Stats::kCritMultiplier]) / 100.0f;
    return Round((1.0f - chance + chance * multiplier) * (DPS() + ToFloat(FlatStats[Stats::kDamage])));
}

std::int32_t HeroAttributes::PowerDEF() const {
    const double hp = ToFloat(Stats[Stats::kHP]) / 100.0f;
    return engine::ToInt32(DiceRollFactor * hp + FlatStats[Stats::kHP] + 0.5);
}

std::int32_t HeroAttributes::VisualDPS() const {
    return Round(DPS() + ToFloat(FlatStats[Stats::kDamage]));
}

std::int32_t HeroAttributes::VisualDefense() const {
    return Round(ToFloat(Stats[Stats::kHP]) / 100.0f * ToFloat(DiceRollFactor) + ToFloat(FlatStats[Stats::kHP]));
}

std::string HeroAttributes::VisualStatsText(std::size_t stat) const {
    using foundation::FormatText;
    const std::int32_t total = Stats.at(stat) + FlatStats[stat];
    switch (stat) {
        case Stats::kHP:
            return FormatText("{0:N0}", Round(ToFloat(Stats[stat]) / 100.0f * ToFloat(DiceRollFactor)) + FlatStats[stat]);
        case Stats::kDamage: {
            // Gear adds damage in a second; a hit has its share of it.
            const float flat = ToFloat(FlatStats[stat] * Stats[Stats::kAttackCooldown]) / 1000.0f;
            return FormatText("{0:N0}", Round(flat / ToFloat(Stats[Stats::kInstances]) +
                                              ToFloat(Stats[stat]) / 100.0f * ToFloat(DiceRollFactor)));
        }
        case Stats::kAttackCooldown: return FormatText("{0:0.0}s", ToFloat(Stats[stat]) / 1000.0f);
        case Stats::kCritChance: return FormatText("{0:N0}%", total);
        case Stats::kCritMultiplier: return FormatText("+{0:N0}%", total - 100);
        default: return FormatText("{0:N0}", total);
    }
}

}  // namespace metagame
