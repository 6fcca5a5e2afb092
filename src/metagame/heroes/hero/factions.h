#pragma once

#include <algorithm>
#include <array>
#include <string_view>

#include "battle/simulation/data/match_type.h"

namespace metagame {

namespace Factions {

inline constexpr std::array<std::string_view, 4> kCommonFactionList = {"fire", "nature", "electro", "ice"};
inline constexpr std::array<std::string_view, 6> kFactionList = {"fire", "nature", "electro", "ice", "light", "dark"};
inline constexpr std::array<std::string_view, 7> kFactionListWithAll = {"all",     "fire", "nature", "electro",
                                                                         "ice",     "light", "dark"};

constexpr bool IsCommonFaction(std::string_view faction) {
    return std::ranges::find(kCommonFactionList, faction) != kCommonFactionList.end();
}
constexpr bool IsLightDarkFaction(std::string_view faction) {
    return faction == "light" || faction == "dark";
}
// Of a faction tower. Throws for any other match.
std::string_view GetFactionNameForMatchType(battle::MatchType matchType);

}  // namespace Factions

namespace Heroes {

inline constexpr std::array<std::string_view, 3> kTypes = {"chaos", "order", "balance"};
inline constexpr std::array<std::string_view, 4> kTypesWithAll = {"all", "chaos", "order", "balance"};
inline constexpr std::array<std::string_view, 5> kClasses = {"sorcerer", "hunter", "barbarian", "support", "controller"};
inline constexpr std::array<std::string_view, 6> kClassesWithAll = {"all",     "sorcerer", "hunter", "barbarian",
                                                                     "support", "controller"};

}  // namespace Heroes

// Below rare, heroes are common.
namespace Rarities {

inline constexpr std::int32_t kRare = 2;
inline constexpr std::int32_t kElite = 3;

constexpr bool IsCommon(std::int32_t rarity) { return rarity < kRare; }
constexpr bool IsRare(std::int32_t rarity) { return rarity == kRare; }
constexpr bool IsElite(std::int32_t rarity) { return rarity == kElite; }

}  // namespace Rarities

}  // namespace metagame
