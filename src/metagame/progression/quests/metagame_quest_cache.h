#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "metagame/framework/metagame_cache.h"
#include "metagame/progression/quests/quest_book.h"
#include "metagame/progression/quests/quest_tracker.h"
#include "metagame/progression/refresh_wait.h"

namespace protos {
class CollectQuestGroupMissionArgs;
class CollectQuestMissionsArgs;
class CollectQuestPrizesArgs;
}  // namespace protos

namespace metagame {

// The player's quests. Whatever a quest may count is told here right after it was done, before the server has answered:
//     Provider().QuestCache().OptNotifyStep("level_up_hero", 1);
class MetagameQuestCache final : public MetagameCache {
public:
    explicit MetagameQuestCache(MetagameProvider& provider);

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return book_.Quests().size(); }
    void Dispose() override { refreshWait_.Reset(); }
    void UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataQuest>& quests);

    const std::vector<QuestPtr>& GetQuests() const { return book_.Quests(); }
    // Brought up to date; null when there is none.
    QuestPtr GetQuestById(std::string_view questId) const;
    bool HasQuestId(std::string_view questId) const { return book_.Find(questId) != nullptr; }
    bool RefreshQuest(Quest& quest) const { return book_.RefreshQuest(quest); }
    bool HasQuestExpired(const Quest& quest) const { return book_.HasQuestExpired(quest); }
    bool IsQuestMissionBlocked(const Quest& quest, const Quest::Mission& mission) const;
    metagame::QuestTracker& QuestTracker() { return tracker_; }

    // Counts a step in every mission that waits for it.
    void OptNotifyStep(std::string_view stepId, std::int64_t amount);
    void OptNotifySteps(const std::vector<Quest::Step>& steps);
    // The same without telling those who watch the cache.
    void NotifyStep(std::string_view stepId, std::int64_t amount);

    // What can't be collected brings nothing.
    std::vector<Reward> OptCollectQuestGroupMission(const protos::CollectQuestGroupMissionArgs& args);
    QuestBook::Collected OptCollectQuestMissions(const protos::CollectQuestMissionsArgs& args);
    std::vector<Reward> OptCollectQuestPrizes(const protos::CollectQuestPrizesArgs& args);

private:
    void WaitForNextEnd();

    QuestBook book_;
    metagame::QuestTracker tracker_;
    RefreshWait refreshWait_;
};

}  // namespace metagame
