/*
 * Derives from a quest what its screens show: the missions to list and their order, the state of a
 * prize, whether something waits to be collected, and where the points are. The functions keep no
 * state and leave the quest unchanged, so a screen can call them again after every update.
 * HasQuestMissionOrPrizeToCollect builds on GetPrizeState, so both agree on when a prize is ready.
 */
#include "ui/screens/quests/common/quest_rules.h"

#include <algorithm>

#include "metagame/progression/quests/quests.h"

namespace ui::QuestRules {

using metagame::Quest;

MissionList GetMissions(const Quest& quest) {
    MissionList missions;
    for (const Quest::Mission& mission : quest.Missions()) missions.push_back(quest.Share(mission));
    return missions;
}

// Goes through the missions once per state, so a state left out drops its missions, and one given
// twice would list them twice.
MissionList GetSortedMissions(const MissionList& missions, std::span<const MissionState> missionStates) {
    MissionList sorted;
    for (const MissionState state : missionStates) {
        for (const Quest::MissionPtr& mission : missions) {
            if (mission->State == state && (!mission->IsHide() || state == MissionState::Complete))
                sorted.push_back(mission);
        }
    }
    return sorted;
}

// Compares ids, not addresses, so a mission from a newer copy of the quest is found too.
int IndexOf(const MissionList& missions, const Quest::Mission& mission) {
    const auto found = std::ranges::find(missions, mission.MissionId, &Quest::Mission::MissionId);
    return found == missions.end() ? -1 : static_cast<int>(found - missions.begin());
}

// An override of a prize needs the same points as the prize itself.
PrizeState GetPrizeState(int prizeIndex, const Quest& quest) {
    if (quest.PrizeProgress < quest.Config().Prizes.at(static_cast<std::size_t>(prizeIndex)).Progress)
        return PrizeState::Incomplete;
    return quest.HasCollectedPrize(prizeIndex) ? PrizeState::Collected : PrizeState::Complete;
}

// Locked has no counterpart among prizes and counts as Incomplete.
PrizeState GetStateFromMission(MissionState missionState) {
    if (missionState == MissionState::Complete) return PrizeState::Complete;
    return missionState == MissionState::Collected ? PrizeState::Collected : PrizeState::Incomplete;
}

bool HasQuestMissionOrPrizeToCollect(const Quest& quest) {
    for (int index = 0; index < quest.PrizesCount(); ++index) {
        if (GetPrizeState(index, quest) == PrizeState::Complete) return true;
    }
    constexpr std::int32_t FullBar = 100;
    const bool recurs = quest.QuestId == metagame::Quests::Daily || quest.QuestId == metagame::Quests::Weekly;
    // Prizes were looked at before this, so at 100 points an uncollected prize still counts, while
    // a complete mission no longer does.
    if (recurs && quest.PrizeProgress >= FullBar) return false;
    return std::ranges::count(quest.Missions(), MissionState::Complete, &Quest::Mission::State) > 0;
}

Points CountPoints(const Quest& quest) {
    Points points{.Collected = quest.PrizeProgress};
    for (const Quest::Mission& mission : quest.Missions()) {
        if (mission.State == MissionState::Complete) points.NotCollected += mission.GetCurrentMilestonePrizeProgress();
    }
    std::int32_t before = 0;
    // Prize thresholds are running totals, so each collected prize adds its distance from the one
    // before. With prizes at 20, 40 and 60 and the first two collected, this gives 20 + 20 = 40.
    // An uncollected prize still moves the start of the next step.
    for (int index = 0; const auto& prize : quest.Config().Prizes) {
        if (quest.HasCollectedPrize(index++)) points.ConvertedToRewards += prize.Progress - before;
        before = prize.Progress;
    }
    return points;
}

}  // namespace ui::QuestRules
