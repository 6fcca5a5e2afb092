/*
 * Holds the names of factions, hero types and classes, and the rarity numbers, with small
 * constexpr checks on them. Names are compared as exact lowercase text.
 */
#pragma once

#include <algorithm>
#include <array>
#include <string_view>

#include "battle/simulation/data/match_type.h"

namespace metagame {

namespace Factions {

inline constexpr std::array<std::string_view, 4> CommonFactionList = {"fire", "nature", "electro", "ice"};
inline constexpr std::array<std::string_view, 6> FactionList = {"fire", "nature", "electro", "ice", "light", "dark"};
// "all" comes first, so indices are one higher than in FactionList: "fire" is 0 there and 1 here.
inline constexpr std::array<std::string_view, 7> FactionListWithAll = {"all", "fire",  "nature", "electro",
                                                                       "ice", "light", "dark"};

// False for "all" and for unknown names, just like IsLightDarkFaction, so a false from one doesn't
// imply a true from the other.
constexpr bool IsCommonFaction(std::string_view faction) {
    return std::ranges::find(CommonFactionList, faction) != CommonFactionList.end();
}
constexpr bool IsLightDarkFaction(std::string_view faction) {
    return faction == "light" || faction == "dark";
}
// Of a faction tower. Throws for any other match.
std::string_view GetFactionNameForMatchType(battle::MatchType matchType);

}  // namespace Factions

namespace Heroes {

inline constexpr std::array<std::string_view, 3> Types = {"chaos", "order", "balance"};
// Indices are shifted by one against Types here too.
inline constexpr std::array<std::string_view, 4> TypesWithAll = {"all", "chaos", "order", "balance"};
inline constexpr std::array<std::string_view, 5> Classes = {"sorcerer", "hunter", "barbarian", "support", "controller"};
inline constexpr std::array<std::string_view, 6> ClassesWithAll = {"all",       "sorcerer", "hunter",
                                                                   "barbarian", "support",  "controller"};

}  // namespace Heroes

// Below rare, heroes are common.
namespace Rarities {

inline constexpr std::int32_t Rare = 2;
inline constexpr std::int32_t Elite = 3;

// Covers every number below 2, while the two checks after it match one number each; a rarity of 4
// is none of the three.
constexpr bool IsCommon(std::int32_t rarity) {
    return rarity < Rare;
}
constexpr bool IsRare(std::int32_t rarity) {
    return rarity == Rare;
}
constexpr bool IsElite(std::int32_t rarity) {
    return rarity == Elite;
}

}  // namespace Rarities

}  // namespace metagame
