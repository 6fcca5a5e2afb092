/*
 * Asks the server about leaderboards and their goals, and turns the protobuf answers into the
 * game's own types before a callback sees them. Whether a goal can be collected is asked at login,
 * on a new day and whenever a snapshot of the player's progress differs from the one before; the
 * answer goes to the badges and to analytics. Collecting works the other way round: the goal is
 * marked and the reward applied on the device first, and the request follows.
 */
#include "metagame/social/leaderboard/metagame_leaderboard_client.h"

#include <utility>

#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "metagame/progression/towers/metagame_faction_tower_cache.h"
#include "metagame/social/leaderboard/metagame_leaderboard_goal_config.h"
#include "protocol/base.pb.h"
#include "protocol/collect_leaderboard_goal.pb.h"
#include "protocol/get_leaderboard.pb.h"
#include "protocol/get_leaderboard_goal.pb.h"
#include "protocol/get_leaderboard_goal_top_players.pb.h"
#include "protocol/get_leaderboards_top_1_players.pb.h"
#include "protocol/has_leaderboard_goal_to_collect.pb.h"
#include "protocol/routes/leaderboard.h"
#include "protocol/routes/leaderboard_goal.h"

namespace metagame {

// The first question is asked regardless of progress. The snapshot is taken before the observers
// are added, so the first notification already has something to be compared with. Emptying the
// list first keeps a second login from piling new subscriptions onto those of the login before.
void MetagameLeaderboardClient::OnLoggedIn() {
    HasLeaderboardGoalToCollect({}, {});
    progress_ = GetProgress();
    progressChanges_.clear();
    for (MetagameCache* cache :
         std::initializer_list<MetagameCache*>{&Provider().PlayerCache(), &Provider().FactionTowerCache()}) {
        progressChanges_.push_back(cache->AddCacheObserverCallback([this] { AskAfterProgress(); }));
    }
}

// All towers are added into one number, since it only serves to notice a change: with the world
// tower at 12 and faction towers at 3 and 4, TowerFloors is 19, and one more floor in any of them
// makes it 20. The flag is part of the snapshot, so that a campaign leaderboard that has opened
// since also counts as a change.
MetagameLeaderboardClient::Progress MetagameLeaderboardClient::GetProgress() const {
    const MetagamePlayerCache& player = Provider().PlayerCache();
    Progress progress{
        .IsOpen = Provider().FeatureFlagCache().IsLeaderboardCampaignEnabled(),
        .Chapter = Provider().ConfigCache().StagesConfig().GetCampaignStage(player.CampaignStageId()).Chapter,
        .TowerFloors = player.WorldTowerStageId()};
    for (const FactionTower& tower : Provider().FactionTowerCache().GetAllFactionTowers())
        progress.TowerFloors += tower.StageId;
    return progress;
}

void MetagameLeaderboardClient::AskAfterProgress() {
    const Progress progress = GetProgress();
    // The exchange stores the new snapshot and hands back the old one for the comparison. The
    // caches notify about much else, and without this test each notification would cost a request.
    if (std::exchange(progress_, progress) != progress) HasLeaderboardGoalToCollect({}, {});
}

void MetagameLeaderboardClient::GetLeaderboard(const std::string& leaderboardKey, AnswerCallback<Leaderboard> success,
                                               FailureCallback failure) {
    protos::GetLeaderboardArgs args;
    args.set_leaderboardid(leaderboardKey);
    RequestOffQueue<routes::GetLeaderboard>(
        args,
        [success = std::move(success)](const protos::GetLeaderboardResponse& answer) {
            // The converted leaderboard is a temporary that lives only as long as this call, so a
            // receiver that needs it later must copy it. The same holds for the answers of the
            // other getters.
            if (success) success(Leaderboard(answer.dataleaderboard()));
        },
        std::move(failure));
}

void MetagameLeaderboardClient::GetLeaderboardsTop1Players(const std::vector<std::string>& leaderboardKeys,
                                                           AnswerCallback<std::vector<Leaderboard>> success,
                                                           FailureCallback failure) {
    protos::GetLeaderboardsTop1PlayersArgs args;
    for (const std::string& key : leaderboardKeys) args.add_leaderboardkeys(key);
    RequestOffQueue<routes::GetLeaderboardsTop1Players>(
        args,
        [success = std::move(success)](const protos::GetLeaderboardsTop1PlayersResponse& answer) {
            // The braces build the vector from the iterator range, converting message by message.
            // It keeps the order of the answer, which isn't matched against the requested keys
            // here.
            if (success) success({answer.dataleaderboards().begin(), answer.dataleaderboards().end()});
        },
        std::move(failure));
}

void MetagameLeaderboardClient::GetLeaderboardGoal(const std::string& leaderboardKey,
                                                   AnswerCallback<LeaderboardGoal, PlayerLeaderboardGoal> success,
                                                   FailureCallback failure) {
    protos::GetLeaderboardGoalArgs args;
    args.set_leaderboardkey(leaderboardKey);
    Refresh<routes::GetLeaderboardGoal>(
        args,
        [success = std::move(success)](const protos::GetLeaderboardGoalResponse& answer) {
            if (!success) return;
            success(LeaderboardGoal(answer.dataleaderboardgoal()),
                    PlayerLeaderboardGoal(answer.dataplayereaderboardgoal()));
        },
        std::move(failure));
}

void MetagameLeaderboardClient::GetLeaderboardGoalTopPlayers(
    const std::string& leaderboardKey, std::int32_t goalIndex,
    AnswerCallback<std::vector<LeaderboardGoalPlayerInfo>> success, FailureCallback failure) {
    protos::GetLeaderboardGoalTopPlayersArgs args;
    args.set_leaderboardkey(leaderboardKey);
    args.set_goalindex(goalIndex);
    RequestOffQueue<routes::GetLeaderboardGoalTopPlayers>(
        args,
        [success = std::move(success)](const protos::GetLeaderboardGoalTopPlayersResponse& answer) {
            if (success) success({answer.playerinfos().begin(), answer.playerinfos().end()});
        },
        std::move(failure));
}

// Serves both screens that want the answer and the calls with two empty callbacks that only
// refresh the badges.
void MetagameLeaderboardClient::HasLeaderboardGoalToCollect(AnswerCallback<CanCollectByKey> success,
                                                            FailureCallback failure) {
    // With the feature off, the callback runs before this method returns, with an empty map, and
    // neither the badges nor analytics hear of it.
    if (!Provider().FeatureFlagCache().IsLeaderboardCampaignEnabled()) {
        if (success) success({});
        return;
    }
    Refresh<routes::HasLeaderboardGoalToCollect>(
        protos::DefaultArgs(),
        [this, success = std::move(success)](const protos::HasLeaderboardGoalToCollectResponse& answer) {
            const auto& canCollect = answer.mapcancollectleaderboardgoalbykey();
            const CanCollectByKey canCollectByKey(canCollect.begin(), canCollect.end());
            // The badges are set before the callback runs, so whoever reacts to the answer finds
            // them up to date.
            Provider().NotificationBadgeCache().Custom().SetCanCollectLeaderboardGoals(canCollectByKey);
            base::OrderedMap<std::string, bool> reported;
            for (const auto& [key, can] : canCollectByKey) reported[key] = can;
            analytics::AnalyticsWrapper::HasLeaderboardRewardsToCollect(reported);
            if (success) success(canCollectByKey);
        },
        std::move(failure));
}

// Both early exits return an empty output, but they differ for the caller: a goal that was
// collected before reports success without a request, a leaderboard without goals reports failure.
// The caller's own object is changed, so a second tap with the same object ends in the first exit
// and doesn't apply the reward twice.
RewardsOutput MetagameLeaderboardClient::CollectLeaderboardGoal(const std::string& leaderboardKey,
                                                                std::int32_t goalIndex,
                                                                PlayerLeaderboardGoal& playerLeaderboardGoal,
                                                                SuccessCallback success, FailureCallback failure) {
    if (playerLeaderboardGoal.HasClaimedGoalIndex(goalIndex)) {
        if (success) success();
        return {};
    }
    // Looked up before anything is changed, so that a failure here leaves nothing to take back.
    // The reward is the same for each goal of the leaderboard; the index only decides what is
    // marked and sent.
    const auto* goal = Provider().ConfigCache().LeaderboardGoalConfig().GetLeaderboardGoal(leaderboardKey);
    if (!goal) {
        Fail(failure);
        return {};
    }
    playerLeaderboardGoal.AddCollectedGoalIndex(goalIndex);
    RewardsOutput output = rewards_.ApplyRewards({goal->GoalReward}, "CollectLeaderboardGoal", false);
    protos::CollectLeaderboardGoalArgs args;
    args.set_leaderboardkey(leaderboardKey);
    args.set_goalindex(goalIndex);
    Request<routes::CollectLeaderboardGoal>(args, std::move(success), std::move(failure));
    return output;
}

}  // namespace metagame
