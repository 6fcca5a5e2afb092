#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// The figures of heroes and gear, by their index in all lists of them.
namespace metagame::Stats {

inline constexpr std::size_t kHP = 0;
inline constexpr std::size_t kDamage = 1;
inline constexpr std::size_t kAttackCooldown = 2;
inline constexpr std::size_t kAttackSpeed = 3;
inline constexpr std::size_t kCritChance = 4;
inline constexpr std::size_t kCritMultiplier = 5;
inline constexpr std::size_t kEnergyRecover = 6;
inline constexpr std::size_t kRadius = 7;
inline constexpr std::size_t kInstances = 8;

// Those that screens show.
inline constexpr std::size_t kVisible[] = {kHP, kDamage, kAttackCooldown, kCritChance, kCritMultiplier, kEnergyRecover};

// The short name by which texts know one: "hps". There are none for the last two.
std::string_view GetName(std::size_t stat);
std::string GetLocalizedName(std::size_t stat);
std::string GetLocalizedShortName(std::size_t stat);
std::string GetLocalizedDescription(std::size_t stat);

}  // namespace metagame::Stats
