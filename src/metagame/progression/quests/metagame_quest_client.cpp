/*
 * Sends quest actions to the server and applies their effect locally first. Each collect method
 * fills the request, collects from the quest cache, applies the rewards, reports to analytics and
 * then sends the request together with the output, which it also returns to the caller at once.
 * Refreshing works the other way round: the cache changes after the server has answered. Steps are
 * counted in the cache before their request is made.
 */
#include "metagame/progression/quests/metagame_quest_client.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/quests/quests.h"
#include "protocol/base.pb.h"
#include "protocol/collect_quest_group_mission.pb.h"
#include "protocol/collect_quest_missions.pb.h"
#include "protocol/collect_quest_prizes.pb.h"
#include "protocol/notify_quest_steps_from_client.pb.h"
#include "protocol/refresh_quests.pb.h"
#include "protocol/reward.pb.h"
#include "protocol/routes/quest.h"

namespace metagame {

using analytics::AnalyticsWrapper;

namespace {

std::int32_t GetPrizeProgress(const QuestPtr& quest) {
    return quest ? quest->PrizeProgress : 0;
}

void ReportCampaignMission(const QuestPtr& quest, const std::string& missionId) {
    const Quest::Mission* mission = quest ? quest->TryGetMissionById(missionId) : nullptr;
    if (!mission) return;
    const auto& milestones = mission->StepMilestones();
    const auto collected = static_cast<std::size_t>(mission->CollectedMilestones);
    // CollectedMilestones is a count, so the last collected one sits at count - 1: with milestones
    // 5, 10, 20 and a count of 2, the report says 10. A count of 0, or one beyond the list,
    // reports 0 and avoids an index out of range.
    const bool hasCollected = collected > 0 && collected <= milestones.size();
    AnalyticsWrapper::CollectCampaignQuest(missionId, hasCollected ? milestones[collected - 1] : 0, mission->Progress);
}

}  // namespace

engine::Task<Result<>> MetagameQuestClient::RefreshQuests() {
    auto request = RefreshTask<routes::RefreshQuests>(protos::DefaultArgs());
    const Result<protos::RefreshQuestsResponse> answer = co_await request;
    // After a failed request the cache keeps the quests it had. The caller gets the result either
    // way.
    if (answer) Provider().QuestCache().UpdateCache(answer.Data.dataquests());
    co_return answer;
}

RewardsOutput MetagameQuestClient::CollectQuestGroupMission(const std::string& questId,
                                                            const std::string& groupMissionId, SuccessCallback success,
                                                            FailureCallback failure) {
    const std::string origin = Quests::GetRewardOriginForQuestId(questId);
    protos::CollectQuestGroupMissionArgs args;
    args.set_questid(questId);
    args.set_groupmissionid(groupMissionId);
    // Taken before the rewards are applied below, so the server receives the hash of the
    // currencies as they were before collecting. Moving this after ApplyRewards would send a
    // different state.
    args.set_currencyhash(Provider().CurrenciesCache().GetHash());
    args.set_unixclientnow(Provider().SafeClock().Now());
    // Collecting yields an empty list when there is nothing to collect; the report and the request
    // still go out.
    const std::vector<Reward> rewards = Provider().QuestCache().OptCollectQuestGroupMission(args);
    RewardsOutput output = Rewards().ApplyRewards(rewards, origin, true);
    // Reported before the request is sent, so the event doesn't depend on the server's answer.
    AnalyticsWrapper::CollectQuestGroupMission(questId, groupMissionId, ToAnalytics(rewards));
    SendCollected<routes::CollectQuestGroupMission>(output, args, std::move(success), std::move(failure));
    return output;
}

std::pair<RewardsOutput, std::vector<Quest::MissionPtr>> MetagameQuestClient::CollectQuestMissions(
    const std::string& questId, const std::string& missionId, bool collectAllMissions, SuccessCallback success,
    FailureCallback failure) {
    const std::string origin = Quests::GetRewardOriginForQuestId(questId);
    protos::CollectQuestMissionsArgs args;
    args.set_questid(questId);
    args.set_missionid(missionId);
    args.set_collectallmissions(collectAllMissions);
    args.set_currencyhash(Provider().CurrenciesCache().GetHash());
    args.set_unixclientnow(Provider().SafeClock().Now());

    const QuestPtr quest = Provider().QuestCache().GetQuestById(questId);
    // Has to be read before collecting, which can raise the progress. With 40 before and 60 after,
    // `earned` below is 20.
    const std::int32_t before = GetPrizeProgress(quest);
    QuestBook::Collected collected = Provider().QuestCache().OptCollectQuestMissions(args);
    // Moves out the rewards alone; collected.Missions stays intact for the return value.
    RewardsOutput output = Rewards().ApplyRewards(std::move(collected.Rewards), origin, true);

    // Reads the same quest object as before, so the difference relies on the cache changing that
    // object in place. For a quest that wasn't found, both values are 0.
    const std::int32_t earned = GetPrizeProgress(quest) - before;
    if (questId == Quests::Daily) AnalyticsWrapper::CollectDailyQuest(missionId, collectAllMissions, before, earned);
    if (questId == Quests::Weekly) AnalyticsWrapper::CollectWeeklyQuest(missionId, collectAllMissions, before, earned);
    if (questId == Quests::Bootcamp) {
        AnalyticsWrapper::CollectBootcampQuest(missionId, collectAllMissions, before, earned);
    }
    // Runs after collecting, so the milestone reported is the one just reached by it.
    if (questId == Quests::Campaign) ReportCampaignMission(quest, missionId);
    if (questId == Quests::FirstDailyLogin) AnalyticsWrapper::CollectFirstDailyLoginQuest(missionId);

    SendCollected<routes::CollectQuestMissions>(output, args, std::move(success), std::move(failure));
    // The output is moved here, which is why SendCollected has to be called first.
    return {std::move(output), std::move(collected.Missions)};
}

RewardsOutput MetagameQuestClient::CollectQuestPrizes(const std::string& questId, std::int32_t prizeIndex,
                                                      bool collectAllPrizes, SuccessCallback success,
                                                      FailureCallback failure) {
    const std::string origin = Quests::GetRewardOriginForQuestId(questId);
    protos::CollectQuestPrizesArgs args;
    args.set_questid(questId);
    args.set_prizeindex(prizeIndex);
    args.set_collectallprizes(collectAllPrizes);
    args.set_currencyhash(Provider().CurrenciesCache().GetHash());
    args.set_unixclientnow(Provider().SafeClock().Now());
    // Collects within the argument, so `args` must be complete by this line. The rewards go
    // straight on and aren't kept for analytics.
    RewardsOutput output = Rewards().ApplyRewards(Provider().QuestCache().OptCollectQuestPrizes(args), origin, true);

    // Fetched after collecting, so that the count of collected prizes includes the new ones. A
    // missing quest reports 0 prizes and 0 progress.
    const QuestPtr quest = Provider().QuestCache().GetQuestById(questId);
    const std::size_t count = quest ? quest->CollectedPrizeIndices.size() : 0;
    // Takes the analytics function as a parameter because the three prize events share the same
    // arguments in the same order.
    const auto report = [&](const auto& event) { event(collectAllPrizes, GetPrizeProgress(quest), prizeIndex, count); };
    if (questId == Quests::Daily) report(AnalyticsWrapper::CollectDailyQuestPrize);
    if (questId == Quests::Weekly) report(AnalyticsWrapper::CollectWeeklyQuestPrize);
    if (questId == Quests::Bootcamp) report(AnalyticsWrapper::CollectBootcampQuestPrize);

    SendCollected<routes::CollectQuestPrizes>(output, args, std::move(success), std::move(failure));
    return output;
}

engine::Task<Result<>> MetagameQuestClient::NotifyQuestStepFromClient(std::string stepId, std::int64_t amount) {
    std::vector<Quest::Step> steps;
    steps.push_back({std::move(stepId), amount});
    // Hands over the task of the batch method, so a single step follows the same path as many.
    return NotifyQuestStepsFromClient(std::move(steps));
}

// Takes the steps by value: a coroutine keeps its parameters in its own frame, so they don't
// depend on the caller's vector while the request is awaited.
engine::Task<Result<>> MetagameQuestClient::NotifyQuestStepsFromClient(std::vector<Quest::Step> steps) {
    protos::NotifyQuestStepsFromClientArgs args;
    for (const Quest::Step& step : steps) *args.add_steps() = step.ToProto();
    // Missions advance without waiting for the answer. If the request fails, the caller learns it
    // from the result, and the steps counted here aren't taken back by this method.
    Provider().QuestCache().OptNotifySteps(steps);
    auto request = RequestTask<routes::NotifyQuestStepsFromClient>(args);
    const Result<protos::DefaultResponse> answer = co_await request;
    co_return answer;
}

}  // namespace metagame
