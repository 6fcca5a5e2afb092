#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

#include "metagame/heroes/hero/stats.h"

namespace metagame {

struct MetagameSkill {
    bool IsUnlocked() const { return Level > 0; }

    std::string Id;
    std::int32_t Level = 0;
    std::int32_t MaxLevel = 0;
    std::int32_t NextUpgradeHeroLevel = 0;  // -1 at the highest level
    std::int32_t UnlockLevel = 0;           // of the hero
    bool IsUltimate = false;
    bool IsAutoAttack = false;
    std::int32_t Slot = 0;
};

// A hero's figures and how strong they make it.
struct HeroAttributes {
    // By the indices of Stats: HP and damage in hundredths, the cooldown in milliseconds, the critical chance in
    // percent, the critical multiplier in percent of a plain hit, instances in hits for each attack.
    using StatList = std::array<std::int32_t, 9>;

    // The damage in a second without gear.
    float DPS() const;
    std::int32_t PowerATK() const;
    std::int32_t PowerDEF() const;
    std::int32_t Power() const { return PowerATK() + PowerDEF(); }
    std::int32_t VisualDPS() const;
    std::int32_t VisualDefense() const;
    // As screens write it: "1.5s", "+50%".
    std::string VisualStatsText(std::size_t stat) const;

    StatList Stats{};
    StatList FlatStats{};             // what gear adds: hit points, damage in a second
    std::int32_t DiceRollFactor = 1;  // by level and tier
    float DiceRollAttemptFactor = 1;  // of enemies, by the attempts at their stage
    std::int32_t AtkTeamBonus = 0;
    std::int32_t DefTeamBonus = 0;
    std::vector<std::int32_t> FactionAffinity = std::vector<std::int32_t>(8);
    std::vector<MetagameSkill> Skills;
};

}  // namespace metagame
