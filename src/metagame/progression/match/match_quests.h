/*
 * Maps each type of match to the quest steps that its start and its win count towards, and tells
 * whether the winning heroes are counted. An empty step means that there is nothing to count, so
 * callers have to check for it. As the game and its server share these functions, a change to a
 * step's name has to reach both.
 */
#pragma once

#include <string_view>

#include "battle/simulation/data/match_type.h"

// What quests count of battles, for the game and its server. Replays count as nothing.
namespace metagame::MatchQuests {

// The world tower and the faction towers share one step here, though their wins count separately.
constexpr std::string_view GetStartStep(battle::MatchType matchType) {
    using battle::MatchType;
    switch (matchType) {
        case MatchType::Campaign:
            return "start_match";
        case MatchType::Gauntlet:
            return "start_gauntlet_match";
        case MatchType::PvpArena:
            return "start_pvp_arena_match";
        case MatchType::Guild:
            return "start_guild_hunt";
        default:
            // Faction towers are recognised by a function and not by a single value, so they can't
            // have a case of their own.
            return matchType == MatchType::WorldTower || battle::IsFactionTower(matchType) ? "start_kings_tower_match"
                                                                                           : "";
    }
}

// Not every type with a start step has one for winning: a guild match yields an empty step here.
constexpr std::string_view GetWinStep(battle::MatchType matchType) {
    using battle::MatchType;
    switch (matchType) {
        case MatchType::Campaign:
            return "complete_stage";
        case MatchType::WorldTower:
            return "complete_tower_floor";
        case MatchType::Gauntlet:
            return "win_gauntlet_match";
        case MatchType::PvpArena:
            return "win_pvp_arena_match";
        default:
            return battle::IsFactionTower(matchType) ? "ascend_n_floors_in_all_faction_towers" : "";
    }
}

// Whether it counts which heroes have won.
constexpr bool CountsHeroes(battle::MatchType matchType) {
    using battle::MatchType;
    // Arena and guild matches are left out, although they have steps of their own above.
    return matchType == MatchType::Campaign || matchType == MatchType::WorldTower || matchType == MatchType::Gauntlet ||
           battle::IsFactionTower(matchType);
}

}  // namespace metagame::MatchQuests
