#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "metagame/progression/quests/metagame_quest_config.h"

namespace protos {
class DataQuest;
class DataQuestMission;
class DataQuestStep;
}  // namespace protos

namespace metagame {

class MetagameProvider;
struct MetagameFeatureFlagConfig;
struct MetagameStagesConfig;
struct QuestFacts;

// A list of missions and the prizes for doing them, as far as the player has come.
class Quest : public std::enable_shared_from_this<Quest> {
public:
    enum class MissionState : std::int32_t { Locked, Incomplete, Complete, Collected };

    // Something that missions count.
    struct Step {
        protos::DataQuestStep ToProto() const;

        std::string Id;
        std::int64_t Amount = 0;
    };

    struct Mission {
        Mission(const protos::DataQuestMission& message, metagame::Quest& quest);

        std::string GetLocalizedName() const;
        // Why the mission waits, if that is for a stage of the campaign.
        std::string GetLocalizedLockedText() const;

        const std::vector<std::int32_t>& StepMilestones() const { return Config->StepMilestones; }
        const MetagameQuestConfig::Requirement& Requirement() const { return Config->Requirement; }
        bool IsHide() const { return Config->IsHide; }
        // Of the milestone to collect next; of the last one when all are.
        std::int32_t GetCurrentStepMilestone() const;
        std::int32_t GetCurrentMilestonePrizeProgress() const;
        const std::vector<Reward>& GetCurrentMilestoneRewards() const;

        std::string Name;
        std::string StepId;
        std::string MissionId;
        std::int64_t Progress = 0;
        std::int32_t CollectedMilestones = 0;
        MissionState State = MissionState::Incomplete;
        metagame::Quest& Quest;
        const MetagameQuestConfig::MissionConfig* Config = nullptr;  // the quest keeps it
    };
    // Keeps the mission's quest, so that it can be held across refreshes.
    using MissionPtr = std::shared_ptr<const Mission>;

    // Missions that bring something together.
    struct GroupMission {
        const std::string& Id() const { return Config->Id; }
        const std::vector<Reward>& Rewards() const { return Config->Rewards; }
        MissionState GetState() const;
        std::int32_t GetProgress() const;
        std::int32_t Milestone() const { return static_cast<std::int32_t>(Missions.size() + GroupMissions.size()); }
        bool HasMissions() const { return !Missions.empty(); }
        bool HasGroupMissions() const { return !GroupMissions.empty(); }

        const metagame::Quest& Quest;
        const MetagameQuestConfig::GroupMissionConfig* Config;
        std::vector<const Mission*> Missions;
        std::vector<const GroupMission*> GroupMissions;
    };

    // Joins the player's state with the rules. Throws when they don't fit together. The configurations of `facts` are
    // kept.
    Quest(const protos::DataQuest& message, const MetagameQuestConfig::QuestItemInfo& config, const QuestFacts& facts);
    Quest(const Quest&) = delete;
    Quest& operator=(const Quest&) = delete;
    protos::DataQuest ToProto() const;
    // Crash reports tell how far a quest had come.
    static void LeaveTrace(const std::string& step);

    const MetagameQuestConfig::QuestItemInfo& Config() const { return config_; }
    const std::string& Period() const { return config_.Period; }
    std::int64_t DurationUnix() const { return config_.Duration; }
    std::int32_t PrizesCount() const { return static_cast<std::int32_t>(config_.Prizes.size()); }
    bool HasPrizes() const { return !config_.Prizes.empty(); }

    std::vector<Mission>& Missions() { return missions_; }
    const std::vector<Mission>& Missions() const { return missions_; }
    // Throws std::out_of_range when there is none.
    const Mission& GetMissionById(const std::string& missionId) const;
    Mission* TryGetMissionById(const std::string& missionId);
    const Mission* TryGetMissionById(const std::string& missionId) const {
        return const_cast<Quest*>(this)->TryGetMissionById(missionId);
    }
    std::vector<Mission*> GetMissionsByStepId(std::string_view stepId);
    const std::vector<GroupMission>& GroupMissions() const { return groupMissions_; }
    const GroupMission& GetGroupMission(std::string_view groupMissionId) const;
    MissionPtr Share(const Mission& mission) const { return {shared_from_this(), &mission}; }

    bool HasCollectedPrize(std::int32_t prizeIndex) const;
    // With the overrides that the player has earned.
    const MetagameQuestConfig::PrizeConfig& GetPrize(const QuestFacts& facts, std::int32_t prizeIndex) const;
    const MetagameQuestConfig::PrizeConfig& GetPrize(const MetagameProvider& provider, std::int32_t prizeIndex) const;
    std::vector<const MetagameQuestConfig::PrizeConfig*> GetPrizes(const MetagameProvider& provider) const;

    bool IsRequirementBlocked(const QuestFacts& facts, const MetagameQuestConfig::Requirement& requirement) const;
    bool IsRequirementBlocked(const MetagameProvider& provider,
                              const MetagameQuestConfig::Requirement& requirement) const;

    std::string QuestId;
    std::int32_t PrizeProgress = 0;
    std::int64_t UnixEndDate = 0;
    bool HasEndDate = false;
    std::int64_t UnixCreatedAt = 0;
    std::vector<std::int32_t> CollectedPrizeIndices;
    std::vector<std::string> CollectedGroupMissionIds;

private:
    void BuildGroupMissions();

    MetagameQuestConfig::QuestItemInfo config_;
    const MetagameStagesConfig& stages_;
    const MetagameFeatureFlagConfig& featureFlags_;
    std::vector<Mission> missions_;
    std::vector<GroupMission> groupMissions_;
    std::unordered_map<std::string, std::size_t> missionPlaces_;
};

using QuestPtr = std::shared_ptr<Quest>;

}  // namespace metagame
