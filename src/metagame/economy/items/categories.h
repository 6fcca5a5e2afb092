#pragma once

#include <string_view>

// The categories that the game itself names. A reward of any other, which a newer server may give, passes through
// unharmed.
namespace metagame::Categories {

inline constexpr std::string_view Currency = "currency";
inline constexpr std::string_view Hero = "hero";
inline constexpr std::string_view TrialHero = "trialhero";
inline constexpr std::string_view Gear = "gear";
inline constexpr std::string_view Chest = "chest";
inline constexpr std::string_view Profile = "profile";
inline constexpr std::string_view Premium = "premium";
inline constexpr std::string_view MonthlyCard = "monthlycard";
inline constexpr std::string_view Season = "season";
inline constexpr std::string_view SeasonMax = "seasonmax";  // brings a season at least as far as the amount
inline constexpr std::string_view Enemy = "enemy";          // listed and shown, never granted

}  // namespace metagame::Categories
