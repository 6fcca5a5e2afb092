#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "metagame/progression/quests/quest.h"

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}

namespace metagame {

// The player's quests and the rules by which they advance. The game and its server each keep one; what happens to both
// is the same.
class QuestBook {
public:
    using Facts = std::function<QuestFacts()>;
    // Hears of every mission that has counted a step towards its next milestone.
    using Advanced = std::function<void(const Quest::Mission&)>;
    struct Collected {
        std::vector<Reward> Rewards;
        std::vector<Quest::MissionPtr> Missions;
    };

    explicit QuestBook(Facts facts) : facts_(std::move(facts)) {}

    // Brings all up to date. A quest that doesn't fit its configuration is logged and left out.
    void Fill(const google::protobuf::RepeatedPtrField<protos::DataQuest>& messages, const MetagameQuestConfig& config);
    google::protobuf::RepeatedPtrField<protos::DataQuest> ToProtos() const;

    const std::vector<QuestPtr>& Quests() const { return quests_; }
    // Null when there is none.
    QuestPtr Find(std::string_view questId) const;

    // True when something has changed: the window of a quest has ended, a mission has opened or got further.
    bool RefreshQuest(Quest& quest) const;
    bool RefreshQuestTime(Quest& quest) const;
    bool RefreshQuestMissions(Quest& quest) const;
    bool UpdateQuestMissionProgress(Quest::Mission& mission, std::int64_t amount) const;
    bool HasQuestExpired(const Quest& quest) const;
    std::int64_t GenerateQuestUnixEndDate(const Quest& quest) const;

    void NotifyStep(std::string_view stepId, std::int64_t amount, const Advanced& advanced = {}) const;

    // What can't be collected brings nothing.
    std::vector<Reward> CollectGroupMission(std::string_view questId, const std::string& groupMissionId) const;
    // `pointsEarned` hears of the points of each mission, as they come.
    Collected CollectMissions(std::string_view questId, const std::string& missionId, bool collectAll,
                              const std::function<void(std::int32_t points)>& pointsEarned) const;
    std::vector<Reward> CollectPrizes(std::string_view questId, std::int32_t prizeIndex, bool collectAll) const;

private:
    bool RefreshState(Quest::Mission& mission) const;

    Facts facts_;
    std::vector<QuestPtr> quests_;
};

}  // namespace metagame
