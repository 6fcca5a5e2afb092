/*
 * Deals quests to players, counts their steps and pays for what they collect. The work is done on
 * a Quests, which fills a book from the saved state and the config and writes it back with Save;
 * without Save the changes are lost. Quests whose time has run out are kept apart in the account's
 * document, so that a collection dated before the end but handled after it still finds them.
 * KeepEndedQuests must therefore run before anything removes or restarts quests. RefreshQuests
 * brings all of it up to date at log-in and on request.
 */
#include "server/handlers/quests/quest_steps.h"

#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "metagame/framework/config/metagame_player_level_config.h"
#include "metagame/progression/quests/metagame_quest_config.h"
#include "metagame/progression/quests/quest_facts.h"
#include "metagame/progression/quests/quests.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "protocol/collect_quest_group_mission.pb.h"
#include "protocol/collect_quest_missions.pb.h"
#include "protocol/collect_quest_prizes.pb.h"
#include "protocol/notify_quest_steps_from_client.pb.h"
#include "protocol/refresh_quests.pb.h"
#include "protocol/routes/quest.h"
#include "server/handlers/earlier/earlier.h"
#include "server/handlers/economy/client_time.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/guild/activity.h"
#include "server/handlers/player_events/player_events.h"
#include "server/moments.h"
#include "server/records/progression.pb.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using metagame::MetagameQuestConfig;
using metagame::QuestFacts;

namespace {

// Now is the moment that quests are judged at, and may lie in the past; Latest is the context's
// own time.
QuestFacts GetFacts(RouteContext& context, std::int64_t now) {
    const protos::DataPlayer& player = context.Player();
    const auto& towers = context.State().datafactiontowers();
    return {
        .Stages = Config<metagame::MetagameStagesConfig>(context),
        .FeatureFlags = Config<metagame::MetagameFeatureFlagConfig>(context),
        .VIP = Config<metagame::MetagameVIPConfig>(context),
        .PlayerLevels = Config<metagame::MetagamePlayerLevelConfig>(context),
        .Now = now,
        .Latest = context.Now(),
        .CampaignStageId = player.campaignstageid(),
        .WorldTowerStageId = player.worldtowerstageid(),
        .LowestFactionTowerFloor =
            towers.empty() ? 0 : std::ranges::min_element(towers, {}, &protos::DataFactionTower::stageid)->stageid(),
        .Exp = player.exp(),
        .VIPExp = player.vipexp()};
}

// With the quests of the player's events.
MetagameQuestConfig GetQuestConfig(RouteContext& context, const std::vector<metagame::PlayerEvent>& events) {
    // A copy, as the events are this player's own and mustn't get into the config that others use.
    MetagameQuestConfig config = Config<MetagameQuestConfig>(context);
    config.AddEventQuests(events);
    return config;
}

// When the player's quest of this kind begins, and when it ends for good; 0 for never.
std::pair<std::int64_t, std::int64_t> GetLife(RouteContext& context, const MetagameQuestConfig::QuestItemInfo& quest) {
    if (quest.PlayerEvent) return {quest.PlayerEvent->EventStart, quest.PlayerEvent->EventEnd};
    // An account created at 1000 with a duration of 500 gives an end of 1500; a duration of 0
    // gives none. Daily and weekly quests get 0 here too, since their windows recur.
    const std::int64_t installed = context.State().createdat();
    const bool isLimited = quest.Period == "time_after_account_creation" && quest.Duration > 0;
    return {installed, isLimited ? installed + quest.Duration : 0};
}

// Quests that have ended, each as it last stood.
google::protobuf::RepeatedPtrField<protos::DataQuest>& GetEndedQuests(RouteContext& context) {
    Document& account = context.Account(context.PlayerId());
    auto& quests = *account.Get<records::EndedQuests>().mutable_quests();
    TakeOverEndedQuests(account, quests);
    return quests;
}

template <class Quests>
auto Find(Quests& quests, const std::string& questId) {
    return std::ranges::find(quests, questId, &protos::DataQuest::questid);
}

// Those that only a clock that ran ahead has ended go on as they were.
void BringBackQuests(RouteContext& context) {
    auto& quests = *context.State().mutable_dataquests();
    auto& ended = GetEndedQuests(context);
    // Backwards, because deleting one moves those after it down. A kept quest overwrites the one
    // of the same id in the state.
    for (int i = ended.size(); --i >= 0;) {
        if (ended[i].unixenddate() <= context.Now()) continue;
        const auto next = Find(quests, ended[i].questid());
        (next == quests.end() ? *quests.Add() : *next) = ended[i];
        ended.DeleteSubrange(i, 1);
    }
}

// Comes before whatever starts them over or takes them away.
void KeepEndedQuests(RouteContext& context) {
    BringBackQuests(context);
    for (const protos::DataQuest& quest : context.State().dataquests()) {
        // A daily quest that was just dealt has an end date of 0 until its window is found, and
        // has not ended.
        if (!quest.hasenddate() || quest.unixenddate() == 0 || quest.unixenddate() > context.Now()) continue;
        auto& ended = GetEndedQuests(context);
        const auto kept = Find(ended, quest.questid());
        // One is kept for an id: a quest with another end date replaces it, while one with the
        // same end date is the same quest, which Save keeps current.
        if (kept == ended.end()) {
            *ended.Add() = quest;
        } else if (kept->unixenddate() != quest.unixenddate()) {
            *kept = quest;
        }
    }
}

// Gives the player the quests that they should have, with all their missions, and takes away those that are over.
void DealQuests(RouteContext& context) {
    auto& quests = *context.State().mutable_dataquests();
    const MetagameQuestConfig config = GetQuestConfig(context, GetPlayerEvents(context));
    // Over are quests that the config no longer has, those of an event that has since begun again,
    // and those past their end. An event quest created at 1000 goes when the event's start is now
    // 5000.
    const auto isOver = [&](const protos::DataQuest& quest) {
        const auto* info = config.TryGetQuestInfo(quest.questid());
        if (!info) return true;
        const auto [begin, end] = GetLife(context, *info);
        const bool isOfEarlierRound = info->PlayerEvent && quest.unixcreatedat() != begin;
        return isOfEarlierRound || (end > 0 && end <= context.Now());
    };
    // Before the loop below, so that the quest of an event's new round is added afresh instead of
    // being found with its old progress.
    quests.erase(std::remove_if(quests.begin(), quests.end(), isOver), quests.end());

    for (const MetagameQuestConfig::QuestItemInfo& info : config.Quests) {
        const auto [begin, end] = GetLife(context, info);
        if (end > 0 && end <= context.Now()) continue;
        auto quest = std::ranges::find(quests, info.Id, &protos::DataQuest::questid);
        if (quest == quests.end()) {
            protos::DataQuest& added = *quests.Add();
            added.set_questid(info.Id);
            added.set_unixcreatedat(begin);
            // The windows of daily and weekly quests are found when they are first looked at.
            added.set_hasenddate(end > 0 || info.Period == "daily" || info.Period == "weekly");
            added.set_unixenddate(end);
            // Add may move the list's storage, so the iterator from before it can't be used.
            quest = std::prev(quests.end());
        }
        for (const MetagameQuestConfig::MissionConfig& mission : info.Missions) {
            auto& missions = *quest->mutable_missions();
            const auto known = std::ranges::find(missions, mission.Id, &protos::DataQuestMission::missionid);
            // One that asks for something else by now begins anew.
            if (known != missions.end() && known->stepid() == mission.StepId) continue;
            protos::DataQuestMission& dealt = known == missions.end() ? *missions.Add() : *known;
            dealt.set_missionid(mission.Id);
            dealt.set_name(mission.Name);
            dealt.set_stepid(mission.StepId);
            dealt.set_progress(0);
            dealt.set_state("incomplete");
        }
    }
}

// Everything that a quest may need to be up to date, at log-in and when it is asked for.
void RefreshQuests(RouteContext& context) {
    // KeepEndedQuests goes first because DealQuests removes what has ended. The Quests comes after
    // both, as it fills its book from the state that DealQuests has just changed.
    KeepEndedQuests(context);
    OpenDueEvents(context);
    DealQuests(context);
    Quests quests(context);
    for (const metagame::QuestPtr& quest : quests.Book().Quests()) {
        // Times stored under a clock that ran ahead are held to the present: the creation time to
        // now, and the end of a recurring quest to one generated afresh. Other quests keep their
        // end.
        quest->UnixCreatedAt = NoLaterThan(context.Now(), quest->UnixCreatedAt);
        const bool recurs = quest->Period() == "daily" || quest->Period() == "weekly";
        if (recurs)
            quest->UnixEndDate = NoLaterThan(quests.Book().GenerateQuestUnixEndDate(*quest), quest->UnixEndDate);
    }
    const std::int64_t today = foundation::SafeClock::Midnight(context.Now());
    auto& memory = context.Own<records::ProgressMemory>();
    // This runs at log-in and at later requests, so the day is remembered: logging in at 9 and
    // refreshing at 15 counts once, and a refresh after midnight counts for the new day.
    if (memory.last_login_day() != today) {
        memory.set_last_login_day(today);
        quests.Book().NotifyStep("daily_login", 1);
    }
    quests.Save();
}

// Saves before granting. If granting notifies a step, that builds a Quests of its own from the
// state; saving this older book afterwards would undo it.
protos::RewardsResponse Give(RouteContext& context, Quests& quests, const std::vector<metagame::Reward>& rewards,
                             std::int64_t collectedAt) {
    quests.Save();
    protos::RewardsResponse answer;
    *answer.mutable_rewards() = GrantRewards(context, rewards, collectedAt);
    return answer;
}

}  // namespace

Quests::Quests(RouteContext& context)
    : context_(context), book_([&context, now = context.Now()] { return GetFacts(context, now); }) {
    KeepEndedQuests(context);
    book_.Fill(context.State().dataquests(), GetQuestConfig(context, GetPlayerEvents(context)));
}

// Quests as they stood at a given time. If a daily quest ended at 1000 and the player collected at
// 990, a request handled at 1010 finds that quest in the book instead of the one that has begun
// since.
Quests::Quests(RouteContext& context, std::int64_t at)
    : context_(context), book_([&context, at] { return GetFacts(context, at); }) {
    KeepEndedQuests(context);
    auto quests = context.State().dataquests();
    for (const protos::DataQuest& ended : GetEndedQuests(context)) {
        if (ended.unixenddate() <= at) continue;
        const auto next = Find(quests, ended.questid());
        (next == quests.end() ? *quests.Add() : *next) = ended;
    }
    book_.Fill(quests, GetQuestConfig(context, GetPlayerEvents(context, at)));
}

// Parts the book again into ended and present quests. With a daily quest that ended at 1000 and
// one in the state that ends at 2000, the first goes to the ended list and the second stays in the
// state. Otherwise collecting late would put yesterday's quest back in place of today's.
void Quests::Save() {
    auto& present = *context_.State().mutable_dataquests();
    auto& ended = GetEndedQuests(context_);
    auto quests = book_.ToProtos();
    for (int i = quests.size(); --i >= 0;) {
        // Id and end date together tell an ended quest; one that differs in either is a present
        // one and is saved as it is.
        const auto kept = Find(ended, quests[i].questid());
        if (kept == ended.end() || kept->unixenddate() != quests[i].unixenddate()) continue;
        *kept = quests[i];
        const auto next = Find(present, quests[i].questid());
        if (next == present.end()) {
            quests.DeleteSubrange(i, 1);
        } else if (next->unixenddate() != kept->unixenddate()) {
            quests[i].Swap(&*next);
        }
    }
    present.Swap(&quests);
}

void NotifyQuestStep(RouteContext& context, std::string_view stepId, std::int64_t amount) {
    NotifyQuestSteps(context, {{std::string(stepId), amount}});
}

// Steps share one book and one save. With none, the quests aren't loaded.
void NotifyQuestSteps(RouteContext& context, const metagame::QuestUtils::Steps& steps) {
    if (steps.empty()) return;
    Quests quests(context);
    for (const auto& [stepId, amount] : steps) quests.Book().NotifyStep(stepId, amount);
    quests.Save();
}

const AtLogin refreshQuestsAtLogin(RefreshQuests);

const Serve<routes::RefreshQuests> refreshQuests([](RouteContext& context, const protos::DefaultArgs&) {
    RefreshQuests(context);
    protos::RefreshQuestsResponse answer;
    *answer.mutable_dataquests() = context.State().dataquests();
    return answer;
});

// Only what the game alone can witness; everything else the server sees itself.
const Serve<routes::NotifyQuestStepsFromClient> notifyQuestStepsFromClient(
    [](RouteContext& context, const protos::NotifyQuestStepsFromClientArgs& args) {
        for (const protos::DataQuestStep& step : args.steps()) {
            Require(step.id() == "login_facebook" || step.id() == "share_game",
                    "A step that isn't the client's to tell");
            // A step in the list counts once at most: 5 becomes 1, and -3 becomes 0.
            NotifyQuestStep(context, step.id(), std::clamp<std::int64_t>(step.amount(), 0, 1));
        }
    });

const Serve<routes::CollectQuestGroupMission> collectQuestGroupMission(
    [](RouteContext& context, const protos::CollectQuestGroupMissionArgs& args) {
        const std::int64_t collectedAt = GetCollectTime(context, args.unixclientnow());
        Quests quests(context, collectedAt);
        // Found as it stood at collectedAt, so a quest that ended after that moment is still
        // there.
        const metagame::QuestPtr quest = quests.Book().Find(args.questid());
        Require(quest != nullptr, "A quest that is over");
        const auto& groups = quest->GroupMissions();
        Require(std::ranges::count(groups, args.groupmissionid(), &metagame::Quest::GroupMission::Id) > 0,
                "No such group of missions");
        return Give(context, quests, quests.Book().CollectGroupMission(args.questid(), args.groupmissionid()),
                    collectedAt);
    });

const Serve<routes::CollectQuestMissions> collectQuestMissions([](RouteContext& context,
                                                                  const protos::CollectQuestMissionsArgs& args) {
    const std::int64_t collectedAt = GetCollectTime(context, args.unixclientnow());
    Quests quests(context, collectedAt);
    const std::string_view pointsStep = metagame::Quests::GetPointsStep(args.questid());
    std::int32_t allPoints = 0;
    // CollectMissions reports points through this while it works; they count towards the points
    // step, if the quest has one, and are summed for the guild.
    const auto pointsEarned = [&](std::int32_t points) {
        if (!pointsStep.empty()) quests.Book().NotifyStep(pointsStep, points);
        allPoints += points;
    };
    const auto collected =
        quests.Book().CollectMissions(args.questid(), args.missionid(), args.collectallmissions(), pointsEarned);
    if (args.questid() == metagame::Quests::Daily) EarnGuildActivity(context, allPoints);
    return Give(context, quests, collected.Rewards, collectedAt);
});

const Serve<routes::CollectQuestPrizes> collectQuestPrizes([](RouteContext& context,
                                                              const protos::CollectQuestPrizesArgs& args) {
    const std::int64_t collectedAt = GetCollectTime(context, args.unixclientnow());
    Quests quests(context, collectedAt);
    // Collected before Give begins, as arguments are evaluated first, so its Save includes the
    // prizes taken.
    return Give(context, quests,
                quests.Book().CollectPrizes(args.questid(), args.prizeindex(), args.collectallprizes()), collectedAt);
});

}  // namespace server
