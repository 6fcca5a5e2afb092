#pragma once

#include <array>
#include <string>
#include <string_view>

// The leaderboards that there are, and how they are shown.
namespace metagame::Leaderboards {

inline constexpr std::string_view Campaign = "campaignstage";
inline constexpr std::string_view WorldTower = "worldtower";
inline constexpr std::string_view PvPArena = "pvparena";  // of the legends too

// Towers of the common factions have one each: "faction_nature".
inline constexpr std::array<std::string_view, 4> Factions = {"faction_nature", "faction_fire", "faction_ice",
                                                             "faction_electro"};
// "nature"; empty for the other leaderboards.
std::string_view GetFaction(std::string_view leaderboardKey);

// Keys of texts, or the text itself for a faction's title.
std::string GetTitleLocalizationKey(std::string_view leaderboardKey);
std::string GetSubTitleLocalizationKey(std::string_view leaderboardKey);
// The sprite beside a score, and beside the figure in a row of the leaderboard. Empty: none.
std::string_view GetScoreIcon(std::string_view leaderboardKey);
std::string_view GetItemScoreIcon(std::string_view leaderboardKey);

}  // namespace metagame::Leaderboards
