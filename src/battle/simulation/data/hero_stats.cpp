/*
 * Fills a hero's stats from a plain list of numbers and finds single stats by name, through a
 * table that both lookups share.
 */
#include "battle/simulation/data/hero_stats.h"

#include <stdexcept>
#include <string>

namespace battle {

// The order of the values is fixed by position. Range gets none and stays at its default, and
// Penetration, PenetrationDecay, MultiCast and ReCast keep the 1 from their declarations.
HeroStats::HeroStats(std::span<const Fix64, ValuesCount> values)
    : Hp(values[0]),
      Damage(values[1]),
      AttacksPerSec(values[2]),
      AttackSpeed(values[3]),
      CritChance(values[4]),
      CritMultiplier(values[5]),
      EnergyRecovery(values[6]),
      Radius(values[7]) {}

Fix64Modifiable* HeroStats::FindModifiable(std::string_view name) {
    // Pairs each name with a pointer to a member, so one table serves every HeroStats object.
    // Names must match exactly: "hp" is found, "Hp" is not.
    static constexpr std::pair<std::string_view, Fix64Modifiable HeroStats::*> ByName[] = {
        {"hp", &HeroStats::Hp},
        {"damage", &HeroStats::Damage},
        {"attackspersec", &HeroStats::AttacksPerSec},
        {"attackspeed", &HeroStats::AttackSpeed},
        {"critchance", &HeroStats::CritChance},
        {"critmultiplier", &HeroStats::CritMultiplier},
        {"energyrecovery", &HeroStats::EnergyRecovery},
        {"penetration", &HeroStats::Penetration},
        {"penetrationdecay", &HeroStats::PenetrationDecay},
        {"multicast", &HeroStats::MultiCast},
        {"recast", &HeroStats::ReCast},
    };
    for (const auto& [key, stat] : ByName) {
        if (key == name) return &(this->*stat);
    }
    return nullptr;
}

Fix64Modifiable& HeroStats::GetModifiable(std::string_view name) {
    if (Fix64Modifiable* stat = FindModifiable(name)) return *stat;
    throw std::invalid_argument("Invalid stat string: " + std::string(name));
}

}  // namespace battle
