#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "metagame/progression/quests/quest.h"

// What the screens of quests work out before they draw.
namespace ui {

using MissionState = metagame::Quest::MissionState;
using MissionList = std::vector<metagame::Quest::MissionPtr>;

enum class PrizeState { Incomplete, Complete, Collected };

namespace QuestRules {

// What can be collected stands first, and what can't be done yet last.
inline constexpr MissionState AllStates[] = {MissionState::Complete, MissionState::Incomplete, MissionState::Collected,
                                             MissionState::Locked};
inline constexpr MissionState OpenStates[] = {MissionState::Complete, MissionState::Incomplete};

MissionList GetMissions(const metagame::Quest& quest);
// Grouped by these states, and otherwise in their order. A hidden mission is listed only while it can be collected.
MissionList GetSortedMissions(const MissionList& missions, std::span<const MissionState> missionStates);
// The mission with the same id, or -1.
int IndexOf(const MissionList& missions, const metagame::Quest::Mission& mission);

PrizeState GetPrizeState(int prizeIndex, const metagame::Quest& quest);
PrizeState GetStateFromMission(MissionState missionState);
// Missions of a day or a week don't count once their bar is full.
bool HasQuestMissionOrPrizeToCollect(const metagame::Quest& quest);

// Where a quest's points are, for analytics.
struct Points {
    std::int32_t NotCollected = 0, Collected = 0, ConvertedToRewards = 0;
};
Points CountPoints(const metagame::Quest& quest);

}  // namespace QuestRules
}  // namespace ui
