/*
 * Answers requests for the leaderboards of both modes and for whether rewards are waiting. Asking
 * for a leaderboard is also what pays the player: due rewards are granted, the player joins the
 * present season, and then the ladder is shown. The question about rewards runs the same
 * calculation without granting or joining, so it can be repeated. A handler is made for one match
 * type, which goes with it into the player, the ladder and the rules.
 */
#include <fmt/chrono.h>

#include "foundation/time/safe_clock.h"
#include "metagame/social/leaderboard/leaderboards.h"
#include "protocol/get_pvp_arena_leaderboard.pb.h"
#include "protocol/has_pvp_arena_reward_to_receive.pb.h"
#include "protocol/routes/pvp_arena.h"
#include "protocol/routes/pvp_legends.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/pvp/ladder.h"
#include "server/handlers/pvp/pvp_player.h"
#include "server/handlers/pvp/pvp_rules.h"
#include "server/route.h"

// The arena and the legends, which differ in their teams and tickets alone.
namespace server {

using battle::MatchType;
using protos::DefaultArgs;

namespace {

protos::DataPvPArenaLeaderboard Show(RouteContext& context, MatchType matchType, const Ladder& ladder) {
    constexpr std::int64_t mostShown = 100;
    const PvPRules::Mode& rules = PvPRules::Get(context).GetMode(matchType);
    protos::DataPvPArenaLeaderboard leaderboard;
    // Players read it: a season is named by its first day.
    leaderboard.set_id(fmt::format("{:%F}", fmt::gmtime(ladder.StartsAt())));
    leaderboard.set_leaderboardkey(std::string(metagame::Leaderboards::PvPArena));
    leaderboard.set_unixfreezeat(ladder.FreezesAt());
    leaderboard.set_unixfinishat(ladder.FinishesAt());
    // Midnight gives the start of the present day, so the next payment is a day later.
    leaderboard.set_unixdailyrewardat(foundation::SafeClock::Midnight(context.Now()) + foundation::SecondsPerDay);
    std::int64_t place = 0;
    for (const Scoreboard::Entry& entry : ladder.GetBest(mostShown)) {
        // Counted before the check, so that an entry without an account leaves a gap: if the
        // second has none, places 1 and 3 are shown.
        ++place;
        if (context.HasAccount(entry.Id)) *leaderboard.add_players() = ShowPvPRank(context, matchType, entry, place);
    }
    const std::string& own = context.PlayerId();
    // Looked up apart from the list, as the player may stand below the hundred that are shown.
    const std::int64_t position = ladder.GetPosition(own);
    *leaderboard.mutable_currentplayer() = ShowPvPRank(context, matchType, {own, ladder.GetScore(own)}, position);
    // What the present place would earn, not what has been earned already.
    for (const metagame::Reward& reward : PvPRules::GetRewards(rules.DailyRewards, position)) {
        *leaderboard.add_dailyrewards() = reward.ToProto();
    }
    for (const metagame::Reward& reward : PvPRules::GetRewards(rules.SeasonRewards, position)) {
        *leaderboard.add_seasonrewards() = reward.ToProto();
    }
    return leaderboard;
}

auto GetLeaderboard(MatchType matchType) {
    return [matchType](RouteContext& context, const DefaultArgs&) {
        PvPPlayer player = PvPPlayer::Enter(context, matchType);
        Ladder ladder = Ladder::Current(context, matchType);
        protos::GetPvPArenaLeaderboardResponse answer;
        *answer.mutable_rewards() = GrantRewards(context, player.GetDueRewards(ladder));
        // After GetDueRewards, which reads the season and the last rewarded midnight that this
        // overwrites; before Show, which reads the player's score and position.
        player.Join(ladder);
        *answer.mutable_datapvparenaleaderboard() = Show(context, matchType, ladder);
        return answer;
    };
}

auto HasRewardToReceive(MatchType matchType) {
    return [matchType](RouteContext& context, const DefaultArgs&) {
        protos::HasPvPArenaRewardToReceiveResponse answer;
        answer.set_hasreward(
            !PvPPlayer::Enter(context, matchType).GetDueRewards(Ladder::Current(context, matchType)).empty());
        return answer;
    };
}

}  // namespace

const Serve<routes::GetPvPArenaLeaderboard> arenaLeaderboard(GetLeaderboard(MatchType::PvpArena));
const Serve<routes::GetPvPLegendsLeaderboard> legendsLeaderboard(GetLeaderboard(MatchType::PvpLegends));
const Serve<routes::HasPvPArenaRewardToReceive> arenaReward(HasRewardToReceive(MatchType::PvpArena));
const Serve<routes::HasPvPLegendsRewardToReceive> legendsReward(HasRewardToReceive(MatchType::PvpLegends));

}  // namespace server
