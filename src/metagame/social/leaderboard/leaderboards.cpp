/*
 * Derives text keys and sprite names from a leaderboard's key. GetFaction decides which keys count
 * as factions, and the other functions branch on its empty result.
 */
#include "metagame/social/leaderboard/leaderboards.h"

#include <algorithm>

#include "foundation/localization/game_localization_extensions.h"

namespace metagame::Leaderboards {

namespace {

// A faction's key doubles as its sprite name. The view returned then points into the caller's
// string and must not outlive it.
std::string_view GetIcon(std::string_view leaderboardKey, std::string_view arenaIcon) {
    if (leaderboardKey == PvPArena) return arenaIcon;
    return GetFaction(leaderboardKey).empty() ? std::string_view() : leaderboardKey;
}

}  // namespace

std::string_view GetFaction(std::string_view leaderboardKey) {
    // Only exact matches get past this, so the prefix can be cut by length: "faction_ice" leaves
    // "ice".
    if (std::ranges::find(Factions, leaderboardKey) == Factions.end()) return {};
    return leaderboardKey.substr(std::string_view("faction_").size());
}

std::string GetTitleLocalizationKey(std::string_view leaderboardKey) {
    const std::string_view faction = GetFaction(leaderboardKey);
    if (!faction.empty()) return foundation::ToLocalizedFactionName(faction);
    return "leaderboard_" + std::string(leaderboardKey) + "_title";
}

std::string GetSubTitleLocalizationKey(std::string_view leaderboardKey) {
    // The factions share one subtitle, unlike their titles.
    if (!GetFaction(leaderboardKey).empty()) return "leaderboard_factions_goal_popup_title";
    return "leaderboard_" + std::string(leaderboardKey) + "_goal_popup_title";
}

std::string_view GetScoreIcon(std::string_view leaderboardKey) {
    return GetIcon(leaderboardKey, "iconPvPArenaScore");
}

std::string_view GetItemScoreIcon(std::string_view leaderboardKey) {
    return GetIcon(leaderboardKey, "iconPower");
}

}  // namespace metagame::Leaderboards
