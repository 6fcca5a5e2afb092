/*
 * Joins a player's saved quest with its configured rules, then answers how its missions, groups
 * and prizes stand. The constructor copies the rules, builds the missions and then the groups,
 * whose pointers lead into the mission and group lists, so neither list may grow or be reordered
 * afterwards. A mission's progress and state are stored and can be changed through Missions(),
 * while a group's state is worked out on each call from its members and the collected ids.
 * Requirements and prize overrides are judged against QuestFacts, and ToProto writes back the
 * player's part without the rules.
 */
#include "metagame/progression/quests/quest.h"

#include <algorithm>
#include <stdexcept>

#include "analytics/services/crashlytics_wrapper.h"
#include "foundation/localization/localization_extensions.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "metagame/progression/quests/quest_facts.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "protocol/data_quest.pb.h"

namespace metagame {

using battle::MatchType;
using foundation::Localize;
using Mission = Quest::Mission;
using GroupMission = Quest::GroupMission;
using MissionState = Quest::MissionState;

namespace {

// Text that is none of the three words tested here reads as Incomplete. ToText must keep the same
// words, or a saved quest would come back in another state.
MissionState ToState(const std::string& text) {
    if (text == "locked") return MissionState::Locked;
    if (text == "complete") return MissionState::Complete;
    return text == "collected" ? MissionState::Collected : MissionState::Incomplete;
}

const char* ToText(MissionState state) {
    switch (state) {
        case MissionState::Locked:
            return "locked";
        case MissionState::Complete:
            return "complete";
        case MissionState::Collected:
            return "collected";
        default:
            return "incomplete";
    }
}

bool IsDone(const Mission* mission) {
    return mission->State == MissionState::Complete || mission->State == MissionState::Collected;
}
// An inner group counts for its outer group only once it is collected, whereas a mission counts as
// soon as it is complete.
bool IsCollected(const GroupMission* mission) {
    return mission->GetState() == MissionState::Collected;
}

std::string LockedByStage(std::int32_t chapter, std::int32_t stage) {
    return Localize("mission_locked_by_stage", chapter, stage);
}

// The entry of the milestone that comes next, or else the last one.
template <class T>
const T* Current(const std::vector<T>& milestones, std::int32_t collected) {
    if (milestones.empty()) return nullptr;
    const auto last = static_cast<std::int32_t>(milestones.size()) - 1;
    // Clamping keeps a fully collected mission on its last entry. With milestones 10, 20 and 50,
    // one collected gives index 1 and so 20; three collected would give index 3, which is clamped
    // to 2 and so 50.
    return &milestones[static_cast<std::size_t>(std::clamp(collected, 0, last))];
}

}  // namespace

protos::DataQuestStep Quest::Step::ToProto() const {
    protos::DataQuestStep message;
    message.set_id(Id);
    message.set_amount(Amount);
    return message;
}

// Config is still null here. The Quest constructor sets it right after building the mission, and
// the getters that read the rules need it.
Mission::Mission(const protos::DataQuestMission& message, metagame::Quest& quest)
    : Name(message.name()),
      StepId(message.stepid()),
      MissionId(message.missionid()),
      Progress(message.progress()),
      CollectedMilestones(message.collectedmilestones()),
      State(ToState(message.state())),
      Quest(quest) {}

std::string Mission::GetLocalizedName() const {
    const std::string key = "mission_name_" + Name;
    const std::int32_t milestone = GetCurrentStepMilestone();
    if (StepId == "complete_chapter") return Localize(key, milestone);
    if (StepId == "complete_stage") {
        // For this step the milestone is the id of a campaign stage, shown as chapter and stage.
        // An id without a stage falls back to the bare number.
        const auto* stage = Quest.stages_.GetStageConfig(MatchType::Campaign, milestone);
        return stage ? Localize(key, stage->Chapter, stage->Stage) : Localize(key, milestone, "");
    }
    if (StepId == "daily_login") {
        const auto& requirement = Requirement();
        const std::int64_t days =
            requirement.HasRequirementTime() ? requirement.Time / foundation::SecondsPerDay : requirement.Days;
        // Login missions are named by their day, counted from one. With no wait this is day 1;
        // with Days = 2, or a Time of two full days, it is day 3.
        return Localize(key, days + 1);
    }
    // What is to be done just once may have words of its own.
    if (const std::string once = key + "_once"; milestone == 1 && Localize(once) != once) return Localize(once);
    return Localize(key, foundation::ToShortNumber(milestone));
}

// A feature is explained by the campaign stage that opens it. The text is empty when that stage
// can't be found, and also when the mission waits only for days or time.
std::string Mission::GetLocalizedLockedText() const {
    const auto& requirement = Requirement();
    if (requirement.HasRequirementFeature()) {
        const std::int32_t* stageId = Quest.featureFlags_.StageIds.Find(requirement.Feature);
        const auto* stage = stageId ? Quest.stages_.GetStageConfig(MatchType::Campaign, *stageId) : nullptr;
        return stage ? LockedByStage(stage->Chapter, stage->Stage) : "";
    }
    return requirement.Stage ? LockedByStage(requirement.Stage->Chapter, requirement.Stage->Stage) : "";
}

std::int32_t Mission::GetCurrentStepMilestone() const {
    const std::int32_t* milestone = Current(Config->StepMilestones, CollectedMilestones);
    return milestone ? *milestone : 0;
}

std::int32_t Mission::GetCurrentMilestonePrizeProgress() const {
    const std::int32_t* progress = Current(Config->MilestonesPrizeProgress, CollectedMilestones);
    return progress ? *progress : 0;
}

const std::vector<Reward>& Mission::GetCurrentMilestoneRewards() const {
    static const std::vector<Reward> nothing;
    const std::vector<Reward>* rewards = Current(Config->MilestonesRewards, CollectedMilestones);
    return rewards ? *rewards : nothing;
}

MissionState GroupMission::GetState() const {
    if (std::ranges::find(Quest.CollectedGroupMissionIds, Id()) != Quest.CollectedGroupMissionIds.end()) {
        return MissionState::Collected;
    }
    // all_of is true for an empty list, so the Has checks keep a group without members from
    // counting as complete. IsCollected asks the inner groups for their own state in turn, so
    // groups may nest but must not contain each other in a circle.
    const bool isComplete = (HasMissions() && std::ranges::all_of(Missions, IsDone)) ||
                            (HasGroupMissions() && std::ranges::all_of(GroupMissions, IsCollected));
    return isComplete ? MissionState::Complete : MissionState::Incomplete;
}

// Counts towards Milestone(), which is the number of members. Two done missions out of three and
// one collected inner group give 3 of 4.
std::int32_t GroupMission::GetProgress() const {
    return static_cast<std::int32_t>(std::ranges::count_if(Missions, IsDone) +
                                     std::ranges::count_if(GroupMissions, IsCollected));
}

Quest::Quest(const protos::DataQuest& message, const MetagameQuestConfig::QuestItemInfo& config,
             const QuestFacts& facts)
    : QuestId(message.questid()),
      PrizeProgress(message.prizeprogress()),
      UnixEndDate(message.unixenddate()),
      HasEndDate(message.hasenddate()),
      UnixCreatedAt(message.unixcreatedat()),
      CollectedPrizeIndices(message.collectedprizeindices().begin(), message.collectedprizeindices().end()),
      CollectedGroupMissionIds(message.collectedgroupmissionids().begin(), message.collectedgroupmissionids().end()),
      config_(config),
      stages_(facts.Stages),
      featureFlags_(facts.FeatureFlags) {
    LeaveTrace("2");
    missions_.reserve(static_cast<std::size_t>(message.missions_size()));
    for (const protos::DataQuestMission& data : message.missions()) {
        const auto rules =
            std::ranges::find(config_.Missions, data.missionid(), &MetagameQuestConfig::MissionConfig::Id);
        // A saved mission that the rules don't know is dropped, so the next ToProto leaves it out
        // as well.
        if (rules == config_.Missions.end()) continue;
        // The place stored is the index the mission is about to get. Dropped missions never reach
        // this line, so they leave no gaps in the numbering.
        if (!missionPlaces_.emplace(data.missionid(), missions_.size()).second) {
            throw std::invalid_argument("mission " + data.missionid() + " comes twice in quest " + QuestId);
        }
        // Config points into this quest's own copy of the rules, not into the caller's, so the
        // caller's configuration may change or go away. A copied quest would still point into the
        // old one.
        missions_.emplace_back(data, *this).Config = &*rules;
    }
    // The opposite case is an error: a configured mission must have saved state. Once the
    // constructor is through, GetMissionById works for every configured mission id.
    for (const auto& rules : config_.Missions) {
        if (missionPlaces_.contains(rules.Id)) continue;
        throw std::invalid_argument("there is no quest mission with id " + rules.Id + " for quest id " + QuestId);
    }
    BuildGroupMissions();
    LeaveTrace("5");
}

// The steps are numbered across classes: QuestBook::Fill writes 1, the constructor 2 and 5,
// BuildGroupMissions 3 and 4. The last number logged shows which part was running.
void Quest::LeaveTrace(const std::string& step) {
    analytics::CrashlyticsWrapper::Log("[QuestEnricher] Enrich " + step);
}

void Quest::BuildGroupMissions() {
    const auto contains = [](const MetagameQuestConfig::GroupMissionConfig& group, const std::string& id) {
        return std::ranges::find(group.MissionIds, id) != group.MissionIds.end();
    };
    LeaveTrace("3");
    groupMissions_.reserve(config_.GroupMissions.size());
    for (const auto& rules : config_.GroupMissions) {
        GroupMission& group = groupMissions_.emplace_back(GroupMission{*this, &rules, {}, {}});
        // Members come in the order of the quest's missions, not of MissionIds. An id listed twice
        // counts once, and one that matches nothing adds no member.
        for (const Mission& mission : missions_) {
            if (contains(rules, mission.MissionId)) group.Missions.push_back(&mission);
        }
    }
    LeaveTrace("4");
    // Groups are linked in a second pass because an inner group may be configured after its outer
    // one, and pointers to groups hold only once the list has stopped growing. A group that names
    // itself is skipped, or its state would depend on itself.
    for (GroupMission& group : groupMissions_) {
        for (const GroupMission& inner : groupMissions_) {
            if (&inner != &group && contains(*group.Config, inner.Id())) group.GroupMissions.push_back(&inner);
        }
    }
}

protos::DataQuest Quest::ToProto() const {
    protos::DataQuest message;
    message.set_questid(QuestId);
    message.set_prizeprogress(PrizeProgress);
    message.set_unixenddate(UnixEndDate);
    message.set_hasenddate(HasEndDate);
    message.set_unixcreatedat(UnixCreatedAt);
    message.mutable_collectedprizeindices()->Add(CollectedPrizeIndices.begin(), CollectedPrizeIndices.end());
    for (const std::string& id : CollectedGroupMissionIds) message.add_collectedgroupmissionids(id);
    for (const Mission& mission : missions_) {
        protos::DataQuestMission& data = *message.add_missions();
        data.set_name(mission.Name);
        data.set_stepid(mission.StepId);
        data.set_missionid(mission.MissionId);
        // Progress is 64 bits wide in memory but is written as 32. A count of 3,000,000,000 is
        // saved as 2,147,483,647 instead of wrapping to a negative number.
        data.set_progress(static_cast<std::int32_t>(std::min<std::int64_t>(mission.Progress, INT32_MAX)));
        data.set_collectedmilestones(mission.CollectedMilestones);
        data.set_state(ToText(mission.State));
    }
    return message;
}

const Mission& Quest::GetMissionById(const std::string& missionId) const {
    return missions_[missionPlaces_.at(missionId)];
}

// The pointer leads into this quest's list and lives no longer than the quest. Share gives one
// that keeps the quest alive.
Mission* Quest::TryGetMissionById(const std::string& missionId) {
    const auto place = missionPlaces_.find(missionId);
    return place == missionPlaces_.end() ? nullptr : &missions_[place->second];
}

std::vector<Mission*> Quest::GetMissionsByStepId(std::string_view stepId) {
    std::vector<Mission*> missions;
    for (Mission& mission : missions_) {
        if (mission.StepId == stepId) missions.push_back(&mission);
    }
    return missions;
}

const GroupMission& Quest::GetGroupMission(std::string_view groupMissionId) const {
    const auto group = std::ranges::find_if(
        groupMissions_, [&](const GroupMission& mission) { return mission.Id() == groupMissionId; });
    if (group != groupMissions_.end()) return *group;
    throw std::invalid_argument("Quest " + QuestId + " has no group mission with id " + std::string(groupMissionId));
}

bool Quest::HasCollectedPrize(std::int32_t prizeIndex) const {
    return std::ranges::find(CollectedPrizeIndices, prizeIndex) != CollectedPrizeIndices.end();
}

const MetagameQuestConfig::PrizeConfig& Quest::GetPrize(const QuestFacts& facts, std::int32_t prizeIndex) const {
    // A negative index turns into a huge unsigned one, so at() throws std::out_of_range for it
    // just as for an index past the end.
    const auto& prize = config_.Prizes.at(static_cast<std::size_t>(prizeIndex));
    // Overrides are matched by the progress they ask for, not by index. Only the first with that
    // progress is looked at; if its requirement is still blocked, the plain prize stands.
    const auto other =
        std::ranges::find(config_.PrizeOverrides, prize.Progress, &MetagameQuestConfig::PrizeConfig::Progress);
    if (other == config_.PrizeOverrides.end() || IsRequirementBlocked(facts, other->Requirement)) return prize;
    return *other;
}

const MetagameQuestConfig::PrizeConfig& Quest::GetPrize(const MetagameProvider& provider,
                                                        std::int32_t prizeIndex) const {
    return GetPrize(QuestFacts::Of(provider), prizeIndex);
}

std::vector<const MetagameQuestConfig::PrizeConfig*> Quest::GetPrizes(const MetagameProvider& provider) const {
    // One snapshot serves the whole list, so all prizes are judged by the same moment and the same
    // standings.
    const QuestFacts facts = QuestFacts::Of(provider);
    std::vector<const MetagameQuestConfig::PrizeConfig*> prizes;
    for (std::int32_t i = 0; i < PrizesCount(); ++i) prizes.push_back(&GetPrize(facts, i));
    return prizes;
}

bool Quest::IsRequirementBlocked(const QuestFacts& facts, const MetagameQuestConfig::Requirement& requirement) const {
    if (requirement.Stage) {
        const auto& reached = facts.Stages.GetCampaignStage(facts.CampaignStageId);
        // The stage reached is the one still to be beaten, so standing on the required stage is
        // not enough. For chapter 2 stage 5, a player at 2-5 is blocked, while one at 2-6 or 3-1
        // is not.
        if (reached.Chapter != requirement.Stage->Chapter) return reached.Chapter < requirement.Stage->Chapter;
        return reached.Stage <= requirement.Stage->Stage;
    }
    if (requirement.HasRequirementFeature()) {
        const std::int32_t* stageId = facts.FeatureFlags.StageIds.Find(requirement.Feature);
        // A feature that no stage is configured for stays blocked. Otherwise the player must be
        // beyond its stage, as above.
        return !stageId || facts.Stages.GetCampaignStage(facts.CampaignStageId).Id <= *stageId;
    }
    if (requirement.HasRequirementDays()) {
        using foundation::SafeClock;
        // Days are counted by midnights passed, not by full 24 hours. A quest made at 23:00 with
        // Days = 1 opens an hour later.
        return (SafeClock::Midnight(facts.Now) - SafeClock::Midnight(UnixCreatedAt)) / foundation::SecondsPerDay <
               requirement.Days;
    }
    // Time runs from the exact second of creation and opens when it is reached. With no
    // requirement at all this is false, so nothing is blocked.
    return requirement.HasRequirementTime() && facts.Now - UnixCreatedAt < requirement.Time;
}

bool Quest::IsRequirementBlocked(const MetagameProvider& provider,
                                 const MetagameQuestConfig::Requirement& requirement) const {
    return IsRequirementBlocked(QuestFacts::Of(provider), requirement);
}

}  // namespace metagame
