/*
 * Keeps track of who reached which goal of a leaderboard, and pays players for goals that are
 * open. Two records work together: a shared document lists the achievers of the goals reached so
 * far, and a player's own memory holds how many goals they were noted for and which they
 * collected. NoteReachedGoals fills both at log-in and during play; the routes read them, and
 * collecting adds to the memory. Goals are known by their index throughout, so their order in the
 * config must not change.
 */
#include <algorithm>

#include "metagame/progression/stages/metagame_chapters_config.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "metagame/social/leaderboard/leaderboards.h"
#include "metagame/social/leaderboard/listed_goals.h"
#include "metagame/social/leaderboard/metagame_leaderboard_goal_config.h"
#include "protocol/collect_leaderboard_goal.pb.h"
#include "protocol/get_leaderboard_goal.pb.h"
#include "protocol/get_leaderboard_goal_top_players.pb.h"
#include "protocol/has_leaderboard_goal_to_collect.pb.h"
#include "protocol/routes/leaderboard_goal.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/leaderboard/progress_score.h"
#include "server/records/competition.pb.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using Achievers = google::protobuf::RepeatedPtrField<records::AchievedGoals::Goal>;
using GoalItem = metagame::MetagameLeaderboardGoalConfig::LeaderboardGoalItem;

namespace {

// Per goal. Players who come later still have the goal counted in their own memory, but aren't
// listed.
constexpr int MostAchieversKept = 50;

// Of each goal that somebody has reached.
Achievers& GetAchievers(RouteContext& context, const std::string& leaderboardKey) {
    // One document for all players. The place in a leaderboard's list is the index of the goal.
    // Looking up an unknown key adds an empty entry, so the routes that take a key from the
    // request check it with GetGoals first.
    auto& all = *context.Documents().Open("leaderboards/goals").Get<records::AchievedGoals>().mutable_leaderboards();
    return *all[leaderboardKey].mutable_goals();
}

records::GoalMemory::Goals& GetMemory(RouteContext& context, const std::string& leaderboardKey) {
    return (*context.Own<records::GoalMemory>().mutable_leaderboards())[leaderboardKey];
}

const GoalItem& GetGoals(RouteContext& context, const std::string& leaderboardKey) {
    const auto* goals = Config<metagame::MetagameLeaderboardGoalConfig>(context).GetLeaderboardGoal(leaderboardKey);
    Require(goals != nullptr, "A leaderboard without goals");
    return *goals;
}

// The campaign's goals are its chapters.
std::int32_t CountReached(RouteContext& context, const GoalItem& goals) {
    std::int32_t points = GetProgressScore(context.State(), goals.LeaderboardKey);
    if (goals.LeaderboardKey == metagame::Leaderboards::Campaign) {
        // The score is a stage id here, while the goals count chapters, so the stage's chapter is
        // compared instead.
        points = Config<metagame::MetagameStagesConfig>(context).GetCampaignStage(points).Chapter;
    }
    // Counts the goals at or below the points, for which GoalPoints must be in rising order. With
    // goals at 5, 10 and 20, a player with 10 points has reached 2, and one with 4 has reached 0.
    const auto next = std::ranges::upper_bound(goals.GoalPoints, points);
    return static_cast<std::int32_t>(next - goals.GoalPoints.begin());
}

// Whoever reaches a goal opens it for everybody.
void NoteReachedGoals(RouteContext& context) {
    for (const GoalItem& goals : Config<metagame::MetagameLeaderboardGoalConfig>(context).LeaderboardGoals) {
        const std::int32_t reached = CountReached(context, goals);
        // Players without news leave here, before the shared document is opened.
        if (reached == 0 || GetMemory(context, goals.LeaderboardKey).reached() >= reached) continue;
        records::GoalMemory::Goals& memory = GetMemory(context, goals.LeaderboardKey);
        Achievers& achievers = GetAchievers(context, goals.LeaderboardKey);
        // Covers just the new goals: from 1 noted to 3 reached, these are the indexes 1 and 2.
        // Goals noted before are in the list already, so i is at most one past its end, and Add
        // puts the new goal at i.
        for (int i = memory.reached(); i < reached; ++i) {
            records::AchievedGoals::Goal& goal = i < achievers.size() ? achievers[i] : *achievers.Add();
            // A goal that was just added has room, so no goal in the list stays without an
            // achiever. getLeaderboardGoal relies on that.
            if (goal.achievers_size() >= MostAchieversKept) continue;
            records::AchievedGoals::Achiever& achiever = *goal.add_achievers();
            achiever.set_player_id(context.PlayerId());
            achiever.set_achieved_at(context.Now());
        }
        memory.set_reached(reached);
    }
}

protos::DataLeaderboardGoalPlayerInfo Show(RouteContext& context, const records::AchievedGoals::Achiever& achiever) {
    protos::DataLeaderboardGoalPlayerInfo info;
    info.set_unixachievedat(achiever.achieved_at());
    // An achiever without an account is shown with the time alone.
    if (!context.HasAccount(achiever.player_id())) return info;
    const auto& player = context.Account(achiever.player_id()).Read<protos::AuthenticatePayload>().dataplayer();
    info.set_username(player.username());
    info.set_clubbadgemask(player.clubbadgemask());
    return info;
}

}  // namespace

const AtLogin noteAtLogin(NoteReachedGoals);
const WhilePlaying noteWhilePlaying(NoteReachedGoals);

const Serve<routes::GetLeaderboardGoal> getLeaderboardGoal([](RouteContext& context,
                                                              const protos::GetLeaderboardGoalArgs& args) {
    GetGoals(context, args.leaderboardkey());
    const Achievers& achieved = GetAchievers(context, args.leaderboardkey());
    protos::GetLeaderboardGoalResponse answer;
    protos::DataLeaderboardGoal& goal = *answer.mutable_dataleaderboardgoal();
    goal.set_achievedgoals(achieved.size());
    // Achievers are appended, so the first one is whoever was noted first for the goal.
    for (const auto& each : achieved) *goal.add_playerinfos() = Show(context, each.achievers(0));
    *answer.mutable_dataplayereaderboardgoal()->mutable_collectedgoalindexes() =
        GetMemory(context, args.leaderboardkey()).collected();
    return answer;
});

const Serve<routes::GetLeaderboardGoalTopPlayers> getLeaderboardGoalTopPlayers(
    [](RouteContext& context, const protos::GetLeaderboardGoalTopPlayersArgs& args) {
        GetGoals(context, args.leaderboardkey());
        const Achievers& achieved = GetAchievers(context, args.leaderboardkey());
        protos::GetLeaderboardGoalTopPlayersResponse answer;
        // An index outside the reached goals gets an empty answer here, not a refusal.
        if (args.goalindex() < 0 || args.goalindex() >= achieved.size()) return answer;
        for (const auto& achiever : achieved[args.goalindex()].achievers()) {
            *answer.add_playerinfos() = Show(context, achiever);
        }
        return answer;
    });

const Serve<routes::HasLeaderboardGoalToCollect> hasLeaderboardGoalToCollect([](RouteContext& context,
                                                                                const protos::DefaultArgs&) {
    protos::HasLeaderboardGoalToCollectResponse answer;
    auto& canCollect = *answer.mutable_mapcancollectleaderboardgoalbykey();
    for (const GoalItem& goals : Config<metagame::MetagameLeaderboardGoalConfig>(context).LeaderboardGoals) {
        const int listed = metagame::CountListedGoals(goals, Config<metagame::MetagameChaptersConfig>(context));
        // Goals beyond the listed ones don't count: with 5 reached, 4 listed and 4 collected,
        // nothing is left to collect, as 4 > 4 is false.
        canCollect[goals.LeaderboardKey] = std::min(GetAchievers(context, goals.LeaderboardKey).size(), listed) >
                                           GetMemory(context, goals.LeaderboardKey).collected_size();
    }
    return answer;
});

const Serve<routes::CollectLeaderboardGoal> collectLeaderboardGoal([](RouteContext& context,
                                                                      const protos::CollectLeaderboardGoalArgs& args) {
    const GoalItem& goals = GetGoals(context, args.leaderboardkey());
    const std::int32_t goal = args.goalindex();
    // It is enough that somebody has reached the goal; it needn't be this player.
    Require(goal >= 0 && goal < GetAchievers(context, args.leaderboardkey()).size(), "A goal that nobody has reached");
    auto& collected = *GetMemory(context, args.leaderboardkey()).mutable_collected();
    Require(std::ranges::find(collected, goal) == collected.end(), "A goal that was collected before");
    // The index is remembered, so a second request for the same goal fails the check above. The
    // reward is the same for each goal of a leaderboard.
    collected.Add(goal);
    GrantRewards(context, {goals.GoalReward});
});

}  // namespace server
