/*
 * Keeps the player's quests and applies the rules of play to them: restarts, locks, progress and
 * collecting. Fill replaces the list from saved messages, NotifyStep brings in what the player
 * does, and the Collect methods mark things as collected and return the rewards. NotifyStep and
 * the Collect methods refresh a quest before they touch it, so that they work with the current
 * window and locks. The clock and the player's standings come from facts_. Methods that change a
 * quest can still be const, because the list holds pointers and only Fill changes the list itself.
 */
#include "metagame/progression/quests/quest_book.h"

#include <algorithm>
#include <optional>
#include <set>

#include "engine/core/log.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/framework/config/metagame_player_level_config.h"
#include "metagame/progression/quests/quest_facts.h"
#include "metagame/progression/quests/quests.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "protocol/data_quest.pb.h"

namespace metagame {

using Mission = Quest::Mission;
using MissionState = Quest::MissionState;

namespace {

// Steps that don't count what is done but tell where the player stands.
std::optional<std::int64_t> GetStanding(const std::string& stepId, const QuestFacts& facts) {
    // The current stage is not passed yet, so one is taken off: at stage id 57 the standing is 56.
    // Tower floors and chapters below work the same way.
    if (stepId == "complete_stage") return facts.CampaignStageId - 1;
    if (stepId == "complete_tower_floor") return facts.WorldTowerStageId - 1;
    if (stepId == "complete_chapter") return facts.Stages.GetCampaignStage(facts.CampaignStageId).Chapter - 1;
    if (stepId == "reach_vip_level") return facts.VIP.GetVIPLevel(facts.VIPExp);
    if (stepId == "reach_player_level") return facts.PlayerLevels.GetLevel(facts.Exp);
    if (stepId == "ascend_n_floors_in_all_faction_towers") return facts.LowestFactionTowerFloor;
    return std::nullopt;
}

// Steps of which the best counts.
bool IsRecord(const std::string& stepId) {
    // For these steps the amount is the value reached, not an increase. With 40 on record, a
    // notice of 35 changes nothing and one of 45 makes it 45.
    return stepId == "reach_hero_level" || stepId == "reach_arena_of_heroes_points" || stepId == "resonating_level";
}

void StartOver(Mission& mission) {
    mission.Progress = 0;
    mission.CollectedMilestones = 0;
    mission.State = MissionState::Incomplete;
}

bool HasMilestoneLeft(const Mission& mission) {
    return mission.CollectedMilestones < static_cast<std::int32_t>(mission.StepMilestones().size());
}
bool HasReachedMilestone(const Mission& mission) {
    // The first check is needed because GetCurrentStepMilestone repeats the last milestone once
    // all are collected. Progress is not used up by collecting: with milestones 10 and 30 and a
    // progress of 35, the second is reached as soon as the first is collected.
    return HasMilestoneLeft(mission) && mission.Progress >= mission.GetCurrentStepMilestone();
}

}  // namespace

void QuestBook::Fill(const google::protobuf::RepeatedPtrField<protos::DataQuest>& messages,
                     const MetagameQuestConfig& config) {
    const QuestFacts facts = facts_();
    // Pointers handed out earlier keep their old quests alive, but those no longer belong to the
    // book.
    quests_.clear();
    for (const protos::DataQuest& message : messages) {
        try {
            Quest::LeaveTrace("1 [quest: False] [questId: " + message.questid() + "]");
            const auto* info = config.TryGetQuestInfo(message.questid());
            if (!info) {
                Quest::LeaveTrace("1.error");
                throw std::invalid_argument("there is no config for quest id " + message.questid());
            }
            quests_.push_back(std::make_shared<Quest>(message, *info, facts));
        } catch (const std::exception& error) {
            // An event's quest may come a moment before the event; it is asked for again then.
            engine::LogWarning("A quest is left out: {}", error.what());
        }
    }
    // Saved state may be out of date: a window may have ended or a lock opened since it was
    // written.
    for (const QuestPtr& quest : quests_) RefreshQuest(*quest);
}

google::protobuf::RepeatedPtrField<protos::DataQuest> QuestBook::ToProtos() const {
    google::protobuf::RepeatedPtrField<protos::DataQuest> messages;
    for (const QuestPtr& quest : quests_) *messages.Add() = quest->ToProto();
    return messages;
}

QuestPtr QuestBook::Find(std::string_view questId) const {
    const auto quest =
        std::ranges::find(quests_, questId, [](const QuestPtr& q) -> std::string_view { return q->QuestId; });
    return quest == quests_.end() ? nullptr : *quest;
}

bool QuestBook::HasQuestExpired(const Quest& quest) const {
    // The end moment itself already counts as expired. A quest without an end date never expires.
    return quest.HasEndDate && facts_().Now >= quest.UnixEndDate;
}

std::int64_t QuestBook::GenerateQuestUnixEndDate(const Quest& quest) const {
    const std::int64_t now = facts_().Now;
    const std::int64_t midnight = foundation::SafeClock::Midnight(now);
    if (quest.Period() != "weekly") return midnight + foundation::SecondsPerDay;
    const std::int64_t daysSinceSunday = foundation::SafeClock::GetDayOfWeek(now) - 1;
    // Days of the week count from Sunday as 1, so a weekly quest ends at the midnight that begins
    // the next Sunday. On a Wednesday, day 4, three days have passed and four are added; on a
    // Sunday it is a full seven.
    return midnight + (7 - daysSinceSunday) * foundation::SecondsPerDay;
}

// Time goes first, because a restart sets all missions to Incomplete and the second step then
// locks those that are still blocked. The missions are refreshed whether or not the quest has
// restarted.
bool QuestBook::RefreshQuest(Quest& quest) const {
    const bool hasRestarted = RefreshQuestTime(quest);
    return RefreshQuestMissions(quest) || hasRestarted;
}

bool QuestBook::RefreshQuestTime(Quest& quest) const {
    if ((quest.Period() != "daily" && quest.Period() != "weekly") || !HasQuestExpired(quest)) return false;
    const std::int64_t before = std::exchange(quest.UnixEndDate, GenerateQuestUnixEndDate(quest));
    if (quest.UnixEndDate == before) return false;
    quest.PrizeProgress = 0;
    quest.CollectedPrizeIndices.clear();
    for (Mission& mission : quest.Missions()) StartOver(mission);
    return true;
}

bool QuestBook::RefreshQuestMissions(Quest& quest) const {
    QuestFacts facts = facts_();
    // What has opened since an earlier moment stays open, or else it would start over.
    facts.Now = std::max(facts.Now, facts.Latest);
    bool changed = false;
    for (Mission& mission : quest.Missions()) {
        const bool isBlocked = quest.IsRequirementBlocked(facts, mission.Requirement());
        const bool isLocked = mission.State == MissionState::Locked;
        if (isBlocked && !isLocked) mission.State = MissionState::Locked;
        if (!isBlocked && isLocked) StartOver(mission);
        changed |= isBlocked != isLocked;
        // An amount of 0 adds nothing to counted steps. It brings standings up to date and works
        // out the state again, for instance for a mission that has just opened.
        changed |= UpdateQuestMissionProgress(mission, 0);
    }
    return changed;
}

// Locked and fully collected missions take no progress. For the others the step decides: a
// standing replaces the progress and ignores the amount, a record keeps the higher value, and
// anything else adds up, so 3 and an amount of 2 make 5.
bool QuestBook::UpdateQuestMissionProgress(Mission& mission, std::int64_t amount) const {
    if (mission.State == MissionState::Locked || mission.State == MissionState::Collected) return false;
    bool changed = false;
    if (const auto standing = GetStanding(mission.StepId, facts_())) {
        mission.Progress = *standing;
        changed = true;
    } else if (IsRecord(mission.StepId)) {
        changed = amount > mission.Progress;
        mission.Progress = std::max(mission.Progress, amount);
    } else if (amount > 0) {
        mission.Progress += amount;
        changed = true;
    }
    return RefreshState(mission) || changed;
}

// Works out the state from progress and collected milestones alone, so a locked mission must be
// turned away before the call. A mission without milestones has none left and becomes Collected at
// once.
bool QuestBook::RefreshState(Mission& mission) const {
    const MissionState before = mission.State;
    if (!HasMilestoneLeft(mission)) {
        mission.State = MissionState::Collected;
    } else {
        mission.State = HasReachedMilestone(mission) ? MissionState::Complete : MissionState::Incomplete;
    }
    return mission.State != before;
}

void QuestBook::NotifyStep(std::string_view stepId, std::int64_t amount, const Advanced& advanced) const {
    for (const QuestPtr& quest : quests_) {
        const std::vector<Mission*> missions = quest->GetMissionsByStepId(stepId);
        if (missions.empty()) continue;
        // Where the player stands is known to the refresh already: it completes missions that were open until now.
        std::set<const Mission*> wereOpen;
        for (const Mission* mission : missions)
            if (mission->State == MissionState::Incomplete) wereOpen.insert(mission);
        // A window that has ended must not count this step any more, nor may a mission that has closed.
        RefreshQuest(*quest);
        for (Mission* mission : missions) {
            if (mission->State == MissionState::Locked) continue;
            // This is settled before the update, which may turn Incomplete into Complete. A
            // mission that was complete before the step still gains progress, but is not reported
            // as advanced.
            const bool counts = mission->State == MissionState::Incomplete || wereOpen.contains(mission);
            UpdateQuestMissionProgress(*mission, amount);
            if (counts && advanced) advanced(*mission);
        }
    }
}

// An unknown quest gives no rewards, while an unknown group throws from GetGroupMission. Storing
// the id is what makes GetState answer Collected, so a second call ends in the error branch.
std::vector<Reward> QuestBook::CollectGroupMission(std::string_view questId, const std::string& groupMissionId) const {
    const QuestPtr quest = Find(questId);
    if (!quest) return {};
    RefreshQuest(*quest);
    const Quest::GroupMission& group = quest->GetGroupMission(groupMissionId);
    const MissionState state = group.GetState();
    if (state != MissionState::Complete) {
        engine::LogError("Quest {} Group Mission {} {}", questId, groupMissionId,
                         state == MissionState::Collected ? "has already been collected" : "is not on complete state");
        return {};
    }
    quest->CollectedGroupMissionIds.push_back(groupMissionId);
    return group.Rewards();
}

QuestBook::Collected QuestBook::CollectMissions(std::string_view questId, const std::string& missionId, bool collectAll,
                                                const std::function<void(std::int32_t)>& pointsEarned) const {
    Collected collected;
    const QuestPtr quest = Find(questId);
    if (!quest) return collected;
    RefreshQuest(*quest);
    const QuestFacts facts = facts_();
    // Each mission gives at most one milestone per call, even when its progress has reached
    // several. The reward and the points are read before CollectedMilestones goes up, since both
    // are looked up by it.
    for (Mission& mission : quest->Missions()) {
        if (!collectAll && mission.MissionId != missionId) continue;
        if (quest->IsRequirementBlocked(facts, mission.Requirement()) || !HasReachedMilestone(mission)) continue;

        collected.Missions.push_back(quest->Share(mission));
        const auto index = static_cast<std::size_t>(mission.CollectedMilestones);
        // A milestone past the end of the rewards list brings no reward.
        // GetCurrentMilestoneRewards would return the last entry again here.
        if (index < mission.Config->MilestonesRewards.size()) {
            const std::vector<Reward>& rewards = mission.Config->MilestonesRewards[index];
            collected.Rewards.insert(collected.Rewards.end(), rewards.begin(), rewards.end());
        }
        const std::int32_t points = mission.GetCurrentMilestonePrizeProgress();
        quest->PrizeProgress += points;
        ++mission.CollectedMilestones;
        RefreshState(mission);
        // Missions without prize progress report nothing. For the others pointsEarned must hold a
        // function, as it is called without a test.
        if (!mission.Config->MilestonesPrizeProgress.empty()) pointsEarned(points);
    }
    return collected;
}

std::vector<Reward> QuestBook::CollectPrizes(std::string_view questId, std::int32_t prizeIndex, bool collectAll) const {
    std::vector<Reward> rewards;
    const QuestPtr quest = Find(questId);
    // The index must be valid even when all prizes are collected; otherwise nothing is given.
    if (!quest || prizeIndex < 0 || prizeIndex >= quest->PrizesCount()) return rewards;
    RefreshQuest(*quest);
    const QuestFacts facts = facts_();
    for (std::int32_t i = 0; i < quest->PrizesCount(); ++i) {
        if (!collectAll && i != prizeIndex) continue;
        const auto& prize = quest->GetPrize(facts, i);
        // Progress is a threshold and is not spent. At 50, prizes that ask for 20 and 40 are given
        // and one that asks for 60 is not. The index is what gets remembered, so an override
        // earned later can't be collected on top of the plain prize.
        if (quest->PrizeProgress < prize.Progress || quest->HasCollectedPrize(i)) continue;
        quest->CollectedPrizeIndices.push_back(i);
        rewards.insert(rewards.end(), prize.Rewards.begin(), prize.Rewards.end());
    }
    return rewards;
}

}  // namespace metagame
