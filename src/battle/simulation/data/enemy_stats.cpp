/*
 * Holds an enemy's hit points and its four modifiable stats, scales them by a multiplier and finds
 * the stats by name.
 */
#include "battle/simulation/data/enemy_stats.h"

#include <stdexcept>
#include <string>

namespace battle {

namespace {

__extension__ typedef __int128 Int128;

}  // namespace

// The values come in a fixed order: damage, cooldown, speed, range.
EnemyStats::EnemyStats(int64_t baseHp, int64_t maxHp, const std::array<Fix64, ValuesCount>& values)
    : BaseHP(baseHp),
      MaxHP(maxHp),
      Damage(values[0], Fix64::Zero),
      AtkCooldown(values[1]),
      Speed(values[2], Fix64::Zero),
      Range(values[3]),
      values_(values) {}

void EnemyStats::ApplyTickMultiplier(Fix64 multiplier) {
    // A multiplier of 1.5 is passed on as 0.5, the part above one.
    Damage.AddPercent(multiplier - Fix64::One);
    // Bosses have more hit points than a Fix64 can hold.
    const Int128 hitPoints = (static_cast<Int128>(MaxHP) * multiplier.Raw()) >> Fix64::FractionalPlaces;
    // The result is rounded down and capped. Repeated calls compound: 100 times 1.5 gives 150,
    // then 225.
    MaxHP = static_cast<int64_t>(hitPoints < MaxHitPoints ? hitPoints : MaxHitPoints);
}

// Names must match exactly, in lower case; hit points can't be reached this way.
Fix64Modifiable* EnemyStats::FindModifiable(std::string_view name) {
    if (name == "damage") return &Damage;
    if (name == "atkcooldown") return &AtkCooldown;
    if (name == "speed") return &Speed;
    if (name == "range") return &Range;
    return nullptr;
}

Fix64Modifiable& EnemyStats::GetModifiable(std::string_view name) {
    if (Fix64Modifiable* stat = FindModifiable(name)) return *stat;
    throw std::invalid_argument("Invalid stat string: " + std::string(name));
}

}  // namespace battle
