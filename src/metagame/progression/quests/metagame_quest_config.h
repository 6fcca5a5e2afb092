#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/record.h"
#include "metagame/economy/rewards/reward.h"
#include "metagame/progression/events/player_event.h"

namespace metagame {

// Quests, missions and their prizes.
struct MetagameQuestConfig {
    struct RequirementStage {
        std::int32_t Chapter = 0;
        std::int32_t Stage = 0;
        FIELDS(Chapter, Stage)
    };
    // What a mission waits for. Only the first that is there counts: stage, feature, days, time.
    struct Requirement {
        bool HasRequirementStage() const { return Stage.has_value(); }
        bool HasRequirementDays() const { return Days > 0; }
        bool HasRequirementTime() const { return Time > 0; }
        bool HasRequirementFeature() const { return !Feature.empty(); }

        std::optional<RequirementStage> Stage;  // to be passed in the campaign
        std::int32_t Days = 0;                  // since the quest was made
        std::int64_t Time = 0;                  // seconds since then
        std::string Feature;
        FIELDS(Stage, Days, Time, Feature)
    };
    struct PrizeConfig {
        std::int32_t Progress = 0;
        std::vector<Reward> Rewards;
        FIELDS(Progress, Rewards)
    };
    // Takes the place of the prize with the same progress for players who meet the requirement.
    struct PrizeOverrideConfig : PrizeConfig {
        metagame::MetagameQuestConfig::Requirement Requirement;
        FIELDS(Progress, Rewards, Requirement)
    };
    struct MissionConfig {
        std::string Id;
        std::string Name;
        std::string StepId;  // what it counts
        std::vector<std::int32_t> StepMilestones;
        std::vector<std::int32_t> MilestonesPrizeProgress;
        std::vector<std::vector<Reward>> MilestonesRewards;
        metagame::MetagameQuestConfig::Requirement Requirement;
        bool IsHide = false;
        FIELDS(Id, Name, StepId, StepMilestones, MilestonesPrizeProgress, MilestonesRewards, Requirement, IsHide)
    };
    struct GroupMissionConfig {
        std::string Id;
        std::string CompletionMode;
        std::vector<std::string> MissionIds;  // of missions and of other groups
        std::vector<Reward> Rewards;
        FIELDS(Id, CompletionMode, MissionIds, Rewards)
    };
    struct QuestItemInfo {
        // The quest that a live event brings, made from its template.
        QuestItemInfo CloneForEvent(const metagame::PlayerEvent& playerEvent) const;
        bool HasPlayerEvent() const { return PlayerEvent.has_value(); }

        std::string Id;
        std::string Period;
        std::int64_t Duration = 0;
        std::vector<PrizeConfig> Prizes;
        std::vector<PrizeOverrideConfig> PrizeOverrides;
        std::vector<MissionConfig> Missions;
        std::vector<GroupMissionConfig> GroupMissions;
        std::optional<metagame::PlayerEvent> PlayerEvent;
        FIELDS(Id, Period, Duration, Prizes, PrizeOverrides, Missions, GroupMissions)
    };

    // Null when there is none.
    const QuestItemInfo* TryGetQuestInfo(std::string_view questId) const;
    const QuestItemInfo* TryGetEventQuestInfo(std::string_view eventKind) const;
    // Adds the quests of live events.
    void AddEventQuests(const std::vector<PlayerEvent>& events);

    bool CollectAllPrizes = false;
    bool CollectAllMissions = false;
    std::vector<QuestItemInfo> Quests;
    std::vector<QuestItemInfo> EventQuests;  // templates, by the kind of event
    FIELDS(CollectAllPrizes, CollectAllMissions, Quests, EventQuests)
};

}  // namespace metagame
