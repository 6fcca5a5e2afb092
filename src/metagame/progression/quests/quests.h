#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "metagame/heroes/tier_type.h"

namespace metagame::Quests {

inline constexpr std::string_view Daily = "quest_daily";
inline constexpr std::string_view Weekly = "quest_weekly";
inline constexpr std::string_view Campaign = "quest_campaign";
inline constexpr std::string_view Bootcamp = "quest_bootcamp";
inline constexpr std::string_view FirstDailyLogin = "quest_firstdailylogin";
inline constexpr std::string_view AssemblyOfHeroes = "quest_assemblyofheroes";
inline constexpr std::string_view Exploration = "quest_exploration";  // ids begin with it

// How analytics names the cause of a quest's rewards. Throws for an unknown quest.
std::string GetRewardOriginForQuestId(std::string_view id);

// The step that counts a quest's points; empty for quests whose points nothing counts.
constexpr std::string_view GetPointsStep(std::string_view questId) {
    if (questId == Daily) return "acquire_daily_quest_points";
    return questId == Weekly ? "acquire_weekly_quest_points" : "";
}

namespace Helper {
// How much a hero counts towards acquiring elite heroes.
std::int64_t GetAcquireEliteHeroForTier(TierType tier);
}  // namespace Helper

}  // namespace metagame::Quests
