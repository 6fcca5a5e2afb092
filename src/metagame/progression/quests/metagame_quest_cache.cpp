/*
 * Keeps the player's quests in a QuestBook and tells observers when they change. Login and server
 * refreshes both go through UpdateCache, which refills the book and sets a wait for the quests'
 * ends; when the wait fires, a refresh is requested, whose answer leads back to UpdateCache.
 * Between answers, the Opt methods count steps and collect rewards locally.
 */
#include "metagame/progression/quests/metagame_quest_cache.h"

#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "metagame/progression/quests/metagame_quest_client.h"
#include "metagame/progression/quests/quest_facts.h"
#include "metagame/progression/quests/quests.h"
#include "protocol/authenticate_payload.pb.h"
#include "protocol/collect_quest_group_mission.pb.h"
#include "protocol/collect_quest_missions.pb.h"
#include "protocol/collect_quest_prizes.pb.h"

namespace metagame {

MetagameQuestCache::MetagameQuestCache(MetagameProvider& provider)
    : MetagameCache(provider),
      book_([&provider] { return QuestFacts::Of(provider); }),
      refreshWait_(provider.SafeClock(), RefreshWait::Fires::After) {}

void MetagameQuestCache::OnLogin(const LoginData& login) {
    UpdateCache(login.Payload.dataquests());
}

void MetagameQuestCache::UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataQuest>& quests) {
    MetagameQuestConfig& config = Provider().ConfigCache().QuestConfig();
    // Event quests must be in the config before Fill, which is handed that same config to build
    // the book from.
    config.AddEventQuests(Provider().PlayerEventsCache().GetAvailableEvents(Provider().SafeClock().Now(), true));
    book_.Fill(quests, config);
    WaitForNextEnd();
    NotifyObservers();
}

// The server knows what follows when a quest is over.
void MetagameQuestCache::WaitForNextEnd() {
    // Drops the dates of the former quests, which would otherwise stay in the wait beside the new
    // ones.
    refreshWait_.Reset();
    for (const QuestPtr& quest : book_.Quests()) {
        // Quests without an end, or already over, give nothing to wait for.
        if (quest->HasEndDate && !book_.HasQuestExpired(*quest)) refreshWait_.Add(quest->UnixEndDate);
    }
    // Forget() lets the request run without anyone awaiting it; its result is used through
    // UpdateCache.
    refreshWait_.Run([this] { Provider().QuestClient().RefreshQuests().Forget(); });
}

QuestPtr MetagameQuestCache::GetQuestById(std::string_view questId) const {
    const QuestPtr quest = book_.Find(questId);
    // Progress may have changed since the last look, so callers get the quest refreshed.
    // HasQuestId skips this step.
    if (quest) book_.RefreshQuest(*quest);
    return quest;
}

bool MetagameQuestCache::IsQuestMissionBlocked(const Quest& quest, const Quest::Mission& mission) const {
    return quest.IsRequirementBlocked(Provider(), mission.Requirement());
}

void MetagameQuestCache::NotifyStep(std::string_view stepId, std::int64_t amount) {
    // Missions the book reports for this step go to the tracker, whichever of the notify methods
    // was called.
    book_.NotifyStep(stepId, amount, [this](const Quest::Mission& mission) { tracker_.AddTrack(mission); });
}

void MetagameQuestCache::OptNotifyStep(std::string_view stepId, std::int64_t amount) {
    NotifyStep(stepId, amount);
    NotifyObservers();
}

void MetagameQuestCache::OptNotifySteps(const std::vector<Quest::Step>& steps) {
    for (const Quest::Step& step : steps) NotifyStep(step.Id, step.Amount);
    // One notice follows the whole batch, so observers don't see it half counted. An empty batch
    // stays silent.
    if (!steps.empty()) NotifyObservers();
}

std::vector<Reward> MetagameQuestCache::OptCollectQuestGroupMission(const protos::CollectQuestGroupMissionArgs& args) {
    std::vector<Reward> rewards = book_.CollectGroupMission(args.questid(), args.groupmissionid());
    NotifyObservers();
    return rewards;
}

QuestBook::Collected MetagameQuestCache::OptCollectQuestMissions(const protos::CollectQuestMissionsArgs& args) {
    const std::string_view pointsStep = Quests::GetPointsStep(args.questid());
    // Points earned by collecting can themselves be a step that other missions count. The callback
    // leads back into book_ through NotifyStep and notifies observers, so CollectMissions must be
    // able to bear both while it runs. Quests without a points step skip this.
    const auto pointsEarned = [&](std::int32_t points) {
        if (!pointsStep.empty()) OptNotifyStep(pointsStep, points);
    };
    QuestBook::Collected collected =
        book_.CollectMissions(args.questid(), args.missionid(), args.collectallmissions(), pointsEarned);
    // Needed even after the callback's notice, which may come before collecting has ended or not
    // at all.
    NotifyObservers();
    return collected;
}

std::vector<Reward> MetagameQuestCache::OptCollectQuestPrizes(const protos::CollectQuestPrizesArgs& args) {
    std::vector<Reward> rewards = book_.CollectPrizes(args.questid(), args.prizeindex(), args.collectallprizes());
    NotifyObservers();
    return rewards;
}

}  // namespace metagame
