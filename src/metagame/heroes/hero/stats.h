#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// The figures of heroes and gear, by their index in all lists of them.
namespace metagame::Stats {

inline constexpr std::size_t HP = 0;
inline constexpr std::size_t Damage = 1;
inline constexpr std::size_t AttackCooldown = 2;
inline constexpr std::size_t AttackSpeed = 3;
inline constexpr std::size_t CritChance = 4;
inline constexpr std::size_t CritMultiplier = 5;
inline constexpr std::size_t EnergyRecover = 6;
inline constexpr std::size_t Radius = 7;
inline constexpr std::size_t Instances = 8;

// Those that screens show.
inline constexpr std::size_t Visible[] = {HP, Damage, AttackCooldown, CritChance, CritMultiplier, EnergyRecover};

// The short name by which texts know one: "hps". There are none for the last two.
std::string_view GetName(std::size_t stat);
// The same for what a piece of gear adds: damage in a second rather than in a hit.
std::string_view GetNameOnGear(std::size_t stat);
std::string GetLocalizedName(std::size_t stat);
std::string GetLocalizedDescription(std::size_t stat);

}  // namespace metagame::Stats
