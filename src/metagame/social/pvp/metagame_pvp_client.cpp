/*
 * Talks to the server for both PvP modes through one set of methods. WithRoutes picks the route
 * types of the mode, and the answers end up in that mode's cache and notification badges or go
 * back to the caller. Tickets arrive with the opponents and the match records, the ladder with
 * RefreshLeaderboard. News of match records, whether pushed or asked for, also marks the known
 * place as old, and it stays so until a new ladder is stored.
 */
#include "metagame/social/pvp/metagame_pvp_client.h"

#include <algorithm>
#include <utility>

#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/social/pvp/metagame_pvp_arena_cache.h"
#include "metagame/social/pvp/metagame_pvp_legends_cache.h"
#include "protocol/base.pb.h"
#include "protocol/get_pvp_arena_leaderboard.pb.h"
#include "protocol/get_pvp_arena_match_records.pb.h"
#include "protocol/get_pvp_arena_possible_opponents.pb.h"
#include "protocol/has_pvp_arena_new_match_records_response.pb.h"
#include "protocol/has_pvp_arena_reward_to_receive.pb.h"
#include "protocol/routes/pvp_arena.h"
#include "protocol/routes/pvp_legends.h"
#include "protocol/set_pvp_arena_match_enemy.pb.h"
#include "protocol/set_pvp_legends_match_enemy.pb.h"

namespace metagame {

namespace {

using Stages = MetagamePvPClient::Stages;

// The same calls, on each mode's own routes.
struct ArenaRoutes {
    using GetLeaderboard = routes::GetPvPArenaLeaderboard;
    using GetPossibleOpponents = routes::GetPvPArenaPossibleOpponents;
    using GetPreMatchEnemies = routes::GetPvPArenaPreMatchEnemy;
    using SetMatchEnemy = routes::SetPvPArenaMatchEnemy;
    using HasRewardToReceive = routes::HasPvPArenaRewardToReceive;
    using GetMatchRecords = routes::GetPvPArenaMatchRecords;
    using HasNewMatchRecords = routes::HasPvPArenaNewMatchRecords;
    using MarkSeenMatchRecords = routes::MarkSeenPvPArenaMatchRecords;
    using NewMatchRecordsPush = routes::HasPvPArenaNewMatchRecordsPush;
};
// The aliases must carry the same names as those in ArenaRoutes, since the generic lambdas below
// look them up by name.
struct LegendsRoutes {
    using GetLeaderboard = routes::GetPvPLegendsLeaderboard;
    using GetPossibleOpponents = routes::GetPvPLegendsPossibleOpponents;
    using GetPreMatchEnemies = routes::GetPvPLegendsPreMatchEnemies;
    using SetMatchEnemy = routes::SetPvPLegendsMatchEnemy;
    using HasRewardToReceive = routes::HasPvPLegendsRewardToReceive;
    using GetMatchRecords = routes::GetPvPLegendsMatchRecords;
    using HasNewMatchRecords = routes::HasPvPLegendsNewMatchRecords;
    using MarkSeenMatchRecords = routes::MarkSeenPvPLegendsMatchRecords;
    using NewMatchRecordsPush = routes::HasPvPLegendsNewMatchRecordsPush;
};

// Calls the function with an empty tag object whose type carries the routes. The mode is known at
// run time but routes are types, so the lambda is compiled for both and one of the two is run.
template <class Function>
auto WithRoutes(bool isArena, Function function) {
    // Both branches of the conditional need a common type. A lambda that returns a task therefore
    // has to give the same task type for either mode.
    return isArena ? function(ArenaRoutes()) : function(LegendsRoutes());
}

// The arena answers with a single stage, which becomes a row of one, so callers handle both modes
// alike.
Stages ToStages(const protos::SetPvPArenaMatchEnemyResponse& answer) {
    return {MetagameStagesConfig::StageConfig(answer.datastageconfig())};
}
Stages ToStages(const protos::SetPvPLegendsMatchEnemyResponse& answer) {
    return {answer.datastageconfigs().begin(), answer.datastageconfigs().end()};
}

protos::SetPvPArenaMatchEnemyArgs ToArgs(const std::string& enemyPlayerId) {
    protos::SetPvPArenaMatchEnemyArgs args;
    args.set_enemyplayerid(enemyPlayerId);
    return args;
}

// Turns either mode's answer into the same task type, which WithRoutes needs because the two
// answers are different messages. The overload of ToStages is chosen by the answer's type. The
// request is taken by value so that it lives in the coroutine while it is awaited. An error is
// passed on unchanged.
template <class Answer>
engine::Task<Result<Stages>> AwaitStages(engine::Task<Result<Answer>> request) {
    const Result<Answer> answer = co_await request;
    if (!answer) co_return answer.Error;
    co_return ToStages(answer.Data);
}

}  // namespace

MetagamePvPClient::MetagamePvPClient(MetagameProvider& provider, battle::MatchType matchType)
    : MetagameClient(provider), matchType_(matchType), rewards_(provider) {}

// Picks the cache by mode at each call; the methods here reach the PvP state through it.
MetagamePvPCache& MetagamePvPClient::Cache() const {
    if (IsArena()) return Provider().PvPArenaCache();
    return Provider().PvPLegendsCache();
}

bool MetagamePvPClient::IsOpen() const {
    const MetagameFeatureFlagCache& flags = Provider().FeatureFlagCache();
    return IsArena() ? flags.IsPvPArenaEnabled() : flags.IsPvPLegendsEnabled();
}

void MetagamePvPClient::ShowReward(bool hasReward) {
    CustomFlagsHelper& badges = Provider().NotificationBadgeCache().Custom();
    IsArena() ? badges.SetHasPvPArenaReward(hasReward) : badges.SetHasPvPLegendsReward(hasReward);
}

void MetagamePvPClient::ShowNewMatchRecords(bool hasNewMatchRecords) {
    // The records may stem from attacks that moved the player, so the place is no longer certain.
    // A false only puts the badge out: it doesn't make an old place known again, which takes
    // UpdateLeaderboardCache.
    if (hasNewMatchRecords) Cache().ForgetPlace();
    CustomFlagsHelper& badges = Provider().NotificationBadgeCache().Custom();
    IsArena() ? badges.SetHasPvPArenaNewMatchRecords(hasNewMatchRecords)
              : badges.SetHasPvPLegendsNewMatchRecords(hasNewMatchRecords);
}

void MetagamePvPClient::SubscribeToRoutes() {
    WithRoutes(IsArena(), [this]<class Routes>(Routes) {
        // Both modes push the same message type, so one handler serves them.
        Subscribe<typename Routes::NewMatchRecordsPush>([this](const protos::HasPvPArenaNewMatchRecordsResponse& push) {
            ShowNewMatchRecords(push.hasnewmatchrecords());
        });
    });
}

void MetagamePvPClient::OnLoggedIn() {
    // Without callbacks these two just set the badges, and they send nothing while the mode is
    // locked.
    HasRewardToReceive({}, {});
    HasNewMatchRecords({}, {});
    // Whoever has been there may still be, and the free battles change with the day.
    if (Cache().Leaderboard()) GetMatchRecords().Forget();
}

// Fetches the ladder together with the rewards that were due, and applies both. On failure it
// returns before the badge, the cache or the rewards are touched.
engine::Task<Result<RewardsOutput>> MetagamePvPClient::RefreshLeaderboard() {
    auto request = WithRoutes(IsArena(), [this]<class Routes>(Routes) {
        return RequestTask<typename Routes::GetLeaderboard>(protos::DefaultArgs());
    });
    const Result<protos::GetPvPArenaLeaderboardResponse> answer = co_await request;
    if (!answer) co_return answer.Error;
    // The rewards came with this very answer, so there is nothing left to announce.
    ShowReward(false);
    Cache().UpdateLeaderboardCache(answer.Data.datapvparenaleaderboard());
    co_return rewards_.ApplyRewards(ToRewards(answer.Data.rewards()), "PvPArenaLeaderboardRewards", false);
}

void MetagamePvPClient::GetPossibleOpponents(OpponentsCallback success, FailureCallback failure) {
    // The callback is moved into the handler because the answer may come after this method has
    // returned.
    const auto show = [this, success = std::move(success)](const protos::GetPvPArenaPossibleOpponentsResponse& answer) {
        std::vector<LeaderboardPlayer> opponents;
        std::ranges::transform(answer.dataplayers(), std::back_inserter(opponents), ToPvPArenaLeaderboardPlayer);
        // The tickets are stored before the callback runs, so a screen that reads the cache there
        // sees the count that belongs to these opponents.
        Cache().UpdateCache(answer.dataplayerarena());
        if (success) success(opponents);
    };
    // Capturing by reference is fine here, as the lambda runs before WithRoutes returns. Just one
    // mode's call is executed, so the failure callback is moved once.
    WithRoutes(IsArena(), [&]<class Routes>(Routes) {
        Refresh<typename Routes::GetPossibleOpponents>(protos::DefaultArgs(), show, std::move(failure));
    });
}

// Asks for the stages without storing them here; the caller gets them in the task's result.
engine::Task<Result<Stages>> MetagamePvPClient::GetPreMatchEnemies(std::string enemyPlayerId) {
    return WithRoutes(IsArena(), [&]<class Routes>(Routes) {
        return AwaitStages(RequestOffQueueTask<typename Routes::GetPreMatchEnemies>(ToArgs(enemyPlayerId)));
    });
}

engine::Task<Result<Stages>> MetagamePvPClient::SetMatchEnemy(std::string enemyPlayerId) {
    return WithRoutes(IsArena(), [&]<class Routes>(Routes) {
        // Both modes take the same arguments, though their answers differ: the legends may return
        // several stages where the arena returns one.
        return AwaitStages(RequestOffQueueTask<typename Routes::SetMatchEnemy>(ToArgs(enemyPlayerId)));
    });
}

void MetagamePvPClient::HasRewardToReceive(AnswerCallback success, FailureCallback failure) {
    // While the mode is locked the caller still gets an answer, within this call and without a
    // request. The badge is left as it was.
    if (!IsOpen()) {
        if (success) success(false);
        return;
    }
    const auto show = [this, success = std::move(success)](const protos::HasPvPArenaRewardToReceiveResponse& answer) {
        // The badge is set even when no callback was given, which is what OnLoggedIn relies on.
        ShowReward(answer.hasreward());
        if (success) success(answer.hasreward());
    };
    WithRoutes(IsArena(), [&]<class Routes>(Routes) {
        Refresh<typename Routes::HasRewardToReceive>(protos::DefaultArgs(), show, std::move(failure));
    });
}

void MetagamePvPClient::HasNewMatchRecords(AnswerCallback success, FailureCallback failure) {
    if (!IsOpen()) {
        if (success) success(false);
        return;
    }
    const auto show = [this, success = std::move(success)](const protos::HasPvPArenaNewMatchRecordsResponse& answer) {
        // Goes through the same method as the push, so a true answer also makes the place old.
        ShowNewMatchRecords(answer.hasnewmatchrecords());
        if (success) success(answer.hasnewmatchrecords());
    };
    WithRoutes(IsArena(), [&]<class Routes>(Routes) {
        Refresh<typename Routes::HasNewMatchRecords>(protos::DefaultArgs(), show, std::move(failure));
    });
}

// Returns the records to the caller and keeps only the tickets from the same answer, which is why
// OnLoggedIn can use it to refresh them.
engine::Task<Result<std::vector<PvPArenaMatchRecord>>> MetagamePvPClient::GetMatchRecords() {
    auto request = WithRoutes(IsArena(), [this]<class Routes>(Routes) {
        return RefreshTask<typename Routes::GetMatchRecords>(protos::DefaultArgs());
    });
    const Result<protos::GetPvPArenaMatchRecordsResponse> answer = co_await request;
    // A failed request leaves the cached tickets as they were.
    if (!answer) co_return answer.Error;
    Cache().UpdateCache(answer.Data.dataplayerarena());
    co_return std::vector<PvPArenaMatchRecord>(answer.Data.matchrecords().begin(), answer.Data.matchrecords().end());
}

engine::Task<Result<>> MetagamePvPClient::MarkSeenMatchRecords() {
    // Comes before the request, so the badge doesn't wait for the server. If the request then
    // fails, the caller gets the error and the badge stays out.
    ShowNewMatchRecords(false);
    auto request = WithRoutes(IsArena(), [this]<class Routes>(Routes) {
        return RequestOffQueueTask<typename Routes::MarkSeenMatchRecords>(protos::DefaultArgs());
    });
    const Result<protos::DefaultResponse> answer = co_await request;
    co_return answer;
}

}  // namespace metagame
