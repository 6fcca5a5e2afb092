/*
 * Serves the requests of both modes around battles: the leaderboard with its rewards, the
 * opponents, the choice of one, and the records. Each handler is made by a function that takes the
 * mode, and enters through a check that the player has reached it. The ladder supplies scores and
 * times, PvPPlayer holds what belongs to one player, and the rules supply the rewards. Opponents
 * have to be proposed before one can be looked at or chosen, and the chosen one's teams are stored
 * for the battle.
 */
#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/social/leaderboard/leaderboards.h"
#include "protocol/get_pvp_arena_leaderboard.pb.h"
#include "protocol/get_pvp_arena_match_records.pb.h"
#include "protocol/get_pvp_arena_possible_opponents.pb.h"
#include "protocol/has_pvp_arena_new_match_records_response.pb.h"
#include "protocol/has_pvp_arena_reward_to_receive.pb.h"
#include "protocol/set_pvp_arena_match_enemy.pb.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/player/progress.h"
#include "server/handlers/pvp/defence.h"
#include "server/handlers/pvp/house_clubs.h"
#include "server/handlers/pvp/ladder.h"
#include "server/handlers/pvp/pvp_player.h"
#include "server/handlers/pvp/pvp_rules.h"
#include "server/route.h"

// The arena and the legends, which differ in their teams and tickets alone.
namespace server {

using battle::MatchType;
using protos::DefaultArgs;

namespace {

// Both modes show this key; what tells their ladders apart is the mode passed to Ladder.
constexpr std::string_view kKey = metagame::Leaderboards::kPvPArena;
constexpr std::int64_t kDay = 24 * 60 * 60;

// The gate for the handlers here. Code that builds a PvPPlayer directly skips the check, so it
// should run after something that has called this.
PvPPlayer Enter(RouteContext& context, MatchType matchType) {
    const bool isArena = matchType == MatchType::PvpArena;
    Require(IsFeatureOpen(context, isArena ? metagame::FeatureFlag::PvPArena : metagame::FeatureFlag::PvPLegends),
            "A mode that wasn't reached");
    return PvPPlayer(context, context.PlayerId(), matchType);
}

// The ranking is passed in so that one board or list of opponents works out the order once and not
// for each row.
protos::DataPvPArenaLeaderboardPlayer Show(RouteContext& context, MatchType matchType, const Ranking& ranking,
                                           const Ranking::Entry& entry) {
    protos::DataPvPArenaLeaderboardPlayer player;
    *player.mutable_dataleaderboardplayer() = ShowRank(context, kKey, entry, ranking.GetPosition(entry.PlayerId));
    // The power is that of the teams that defend in this mode, so the same player can show
    // different numbers in the arena and in the legends.
    player.set_power(GetPower(context, GetDefence(context, entry.PlayerId, matchType)));
    return player;
}

protos::DataPvPArenaLeaderboard Show(RouteContext& context, MatchType matchType, const Ladder& ladder) {
    constexpr std::size_t mostShown = 100;
    const PvPRules::Mode& rules = PvPRules::Get(context).GetMode(matchType);
    const Ranking ranking = ladder.GetRanking();
    protos::DataPvPArenaLeaderboard leaderboard;
    // The start tells seasons apart, so it serves as the id.
    leaderboard.set_id(std::to_string(ladder.StartsAt()));
    leaderboard.set_leaderboardkey(std::string(kKey));
    leaderboard.set_unixfreezeat(ladder.FreezesAt());
    leaderboard.set_unixfinishat(ladder.FinishesAt());
    // The coming midnight: the one that opened today plus a day.
    leaderboard.set_unixdailyrewardat(foundation::SafeClock::Midnight(context.Now()) + kDay);
    for (const Ranking::Entry& entry : ranking.Entries()) {
        if (entry.PlayerId == context.PlayerId()) {
            *leaderboard.mutable_currentplayer() = Show(context, matchType, ranking, entry);
        }
        // Goes on instead of stopping, because the player may stand below the first 100. Somebody
        // in place 250 isn't among the rows but still becomes the current player.
        if (static_cast<std::size_t>(leaderboard.players_size()) == mostShown) continue;
        *leaderboard.add_players() = Show(context, matchType, ranking, entry);
    }
    // The rewards below are those for the place held now, so they change as the player rises or
    // falls.
    const std::int64_t position = ranking.GetPosition(context.PlayerId());
    for (const metagame::Reward& reward : PvPRules::GetRewards(rules.DailyRewards, position)) {
        *leaderboard.add_dailyrewards() = ToProto(reward);
    }
    for (const metagame::Reward& reward : PvPRules::GetRewards(rules.SeasonRewards, position)) {
        *leaderboard.add_seasonrewards() = ToProto(reward);
    }
    return leaderboard;
}

// Some of those whose scores are near the player's own; each look brings others. Clubs of the house only fill up.
std::vector<Ranking::Entry> ChooseOpponents(RouteContext& context, MatchType matchType, const Ladder& ladder) {
    constexpr std::size_t near = 10;
    // Five are picked at random from the ten nearest, which keeps them close in score and yet
    // varies them from one look to the next.
    constexpr std::size_t wanted = 5;
    const std::int64_t score = ladder.GetScore(context.PlayerId());
    std::vector<Ranking::Entry> chosen;
    // The order matters: players come first, and the clubs only get the places that are left.
    for (std::vector<std::string> candidates : {context.AllPlayers(), GetHouseClubIds(context)}) {
        // Sorts by distance in either direction. For a score of 1000, candidates with 990, 1040
        // and 1005 come as 1005, 990, 1040. Those without an entry count with the first score.
        std::ranges::sort(candidates, {}, [&](const std::string& id) { return std::abs(ladder.GetScore(id) - score); });
        std::vector<Ranking::Entry> found;
        for (const std::string& id : candidates) {
            // Stops before further defences are looked up, as only the nearest ten are needed.
            if (found.size() == near) break;
            // Players without a team to defend with are passed over and don't use up one of the
            // ten.
            const bool canFight = id != context.PlayerId() && !GetDefence(context, id, matchType).empty();
            if (canFight) found.push_back({id, ladder.GetScore(id)});
        }
        std::ranges::shuffle(found, context.Random());
        // The first round keeps at most 5, so the subtraction can't fall below 0. If 3 players
        // were found, 2 clubs are added; if 5 were, the clubs are cut to none.
        found.resize(std::min(found.size(), wanted - chosen.size()));
        std::ranges::move(found, std::back_inserter(chosen));
    }
    // The shuffle decided who is chosen, not how they are listed: the ranking puts them in its own
    // order.
    return Ranking(std::move(chosen)).Entries();
}

// Looking at the leaderboard is also what pays out due rewards and enters the player, so this
// request changes data.
auto GetLeaderboard(MatchType matchType) {
    return [matchType](RouteContext& context, const DefaultArgs&) {
        PvPPlayer player = Enter(context, matchType);
        Ladder ladder = Ladder::Current(context, matchType);
        protos::GetPvPArenaLeaderboardResponse answer;
        *answer.mutable_rewards() = GrantRewards(context, player.GetDueRewards(ladder));
        // Comes before the board is built, so that the player can be found on it with a place of
        // their own.
        player.Join(ladder);
        *answer.mutable_datapvparenaleaderboard() = Show(context, matchType, ladder);
        return answer;
    };
}

// Only asks. Nothing is granted and the player doesn't join, so the rewards stay due until the
// leaderboard is opened.
auto HasRewardToReceive(MatchType matchType) {
    return [matchType](RouteContext& context, const DefaultArgs&) {
        protos::HasPvPArenaRewardToReceiveResponse answer;
        answer.set_hasreward(!Enter(context, matchType).GetDueRewards(Ladder::Current(context, matchType)).empty());
        return answer;
    };
}

auto GetPossibleOpponents(MatchType matchType) {
    return [matchType](RouteContext& context, const DefaultArgs&) {
        PvPPlayer player = Enter(context, matchType);
        const Ladder ladder = Ladder::Current(context, matchType);
        // Covers the whole ladder, so the opponents show their real places and not those among the
        // five chosen.
        const Ranking ranking = ladder.GetRanking();
        protos::GetPvPArenaPossibleOpponentsResponse answer;
        std::vector<std::string> ids;
        for (const Ranking::Entry& entry : ChooseOpponents(context, matchType, ladder)) {
            *answer.add_dataplayers() = Show(context, matchType, ranking, entry);
            ids.push_back(entry.PlayerId);
        }
        // Stores who was proposed; GetEnemy turns down ids for which CanFight fails.
        player.Offer(ids);
        *answer.mutable_dataplayerarena() = player.RefreshTickets(ladder);
        return answer;
    };
}

// Used for a look as well as for a choice. It never returns an empty list, which lets the arena
// take the first team without asking.
std::vector<protos::DataStageConfig> GetEnemy(RouteContext& context, MatchType matchType, const std::string& enemyId) {
    Require(Enter(context, matchType).CanFight(enemyId), "An opponent who wasn't proposed");
    const std::vector<protos::DataStageConfig> defence = GetDefence(context, enemyId, matchType);
    Check(!defence.empty(), "error_generic_desc");  // they may have lost their heroes meanwhile
    return defence;
}

// Both modes keep what the legends answer; the arena has one team.
protos::SetPvPLegendsMatchEnemyResponse Choose(RouteContext& context, MatchType matchType, const std::string& enemyId) {
    // The client's clock may be a little late.
    constexpr std::int64_t tolerance = 60;
    Require(context.Now() < Ladder::Current(context, matchType).FreezesAt() + tolerance,
            "A battle between two seasons");
    // The checks in here come before the enemy is stored, so a refused opponent leaves the earlier
    // choice as it was.
    const std::vector<protos::DataStageConfig> defence = GetEnemy(context, matchType, enemyId);
    // The PvPPlayer is gone after this statement while the reference is still used, so Enemy must
    // refer to stored data and not to a member of that object.
    auto& enemy = PvPPlayer(context, context.PlayerId(), matchType).Enemy();
    // Replaces all teams of the opponent chosen before.
    enemy.mutable_datastageconfigs()->Assign(defence.begin(), defence.end());
    return enemy;
}

auto GetMatchRecords(MatchType matchType) {
    return [matchType](RouteContext& context, const DefaultArgs&) {
        PvPPlayer player = Enter(context, matchType);
        protos::GetPvPArenaMatchRecordsResponse answer;
        *answer.mutable_dataplayerarena() = player.RefreshTickets(Ladder::Current(context, matchType));
        *answer.mutable_matchrecords() = player.Records();
        return answer;
    };
}

// Reads the mark without clearing it, so asking again gives the same answer until the records are
// marked as seen.
auto HasNewMatchRecords(MatchType matchType) {
    return [matchType](RouteContext& context, const DefaultArgs&) {
        protos::HasPvPArenaNewMatchRecordsResponse answer;
        answer.set_hasnewmatchrecords(Enter(context, matchType).HasNewRecords());
        return answer;
    };
}

auto MarkSeenMatchRecords(MatchType matchType) {
    return
        [matchType](RouteContext& context, const DefaultArgs&) { Enter(context, matchType).SetHasNewRecords(false); };
}

}  // namespace

// Nothing calls these by name. Each binds a route to a handler made for one mode, so a new request
// needs a line for both.
const Serve<routes::GetPvPArenaLeaderboard> arenaLeaderboard(GetLeaderboard(MatchType::PvpArena));
const Serve<routes::GetPvPLegendsLeaderboard> legendsLeaderboard(GetLeaderboard(MatchType::PvpLegends));
const Serve<routes::HasPvPArenaRewardToReceive> arenaReward(HasRewardToReceive(MatchType::PvpArena));
const Serve<routes::HasPvPLegendsRewardToReceive> legendsReward(HasRewardToReceive(MatchType::PvpLegends));
const Serve<routes::GetPvPArenaPossibleOpponents> arenaOpponents(GetPossibleOpponents(MatchType::PvpArena));
const Serve<routes::GetPvPLegendsPossibleOpponents> legendsOpponents(GetPossibleOpponents(MatchType::PvpLegends));
const Serve<routes::GetPvPArenaMatchRecords> arenaRecords(GetMatchRecords(MatchType::PvpArena));
const Serve<routes::GetPvPLegendsMatchRecords> legendsRecords(GetMatchRecords(MatchType::PvpLegends));
const Serve<routes::HasPvPArenaNewMatchRecords> arenaNewRecords(HasNewMatchRecords(MatchType::PvpArena));
const Serve<routes::HasPvPLegendsNewMatchRecords> legendsNewRecords(HasNewMatchRecords(MatchType::PvpLegends));
const Serve<routes::MarkSeenPvPArenaMatchRecords> arenaSeenRecords(MarkSeenMatchRecords(MatchType::PvpArena));
const Serve<routes::MarkSeenPvPLegendsMatchRecords> legendsSeenRecords(MarkSeenMatchRecords(MatchType::PvpLegends));

// A look before the battle: the enemy is returned but not stored as chosen.
const Serve<routes::GetPvPArenaPreMatchEnemy> arenaPreMatch([](RouteContext& context,
                                                               const protos::SetPvPArenaMatchEnemyArgs& args) {
    protos::SetPvPArenaMatchEnemyResponse answer;
    *answer.mutable_datastageconfig() = GetEnemy(context, MatchType::PvpArena, args.enemyplayerid()).front();
    return answer;
});
const Serve<routes::GetPvPLegendsPreMatchEnemies> legendsPreMatch([](RouteContext& context,
                                                                     const protos::SetPvPArenaMatchEnemyArgs& args) {
    protos::SetPvPLegendsMatchEnemyResponse answer;
    // All teams are returned in the order of the defence, one for each match of the series.
    const auto enemy = GetEnemy(context, MatchType::PvpLegends, args.enemyplayerid());
    answer.mutable_datastageconfigs()->Assign(enemy.begin(), enemy.end());
    return answer;
});
// Unlike the look above, this stores the enemy, and the answer is read back from what was stored.
const Serve<routes::SetPvPArenaMatchEnemy> setArenaEnemy([](RouteContext& context,
                                                            const protos::SetPvPArenaMatchEnemyArgs& args) {
    protos::SetPvPArenaMatchEnemyResponse answer;
    *answer.mutable_datastageconfig() = Choose(context, MatchType::PvpArena, args.enemyplayerid()).datastageconfigs(0);
    return answer;
});
const Serve<routes::SetPvPLegendsMatchEnemy> setLegendsEnemy([](RouteContext& context,
                                                                const protos::SetPvPArenaMatchEnemyArgs& args) {
    return Choose(context, MatchType::PvpLegends, args.enemyplayerid());
});

}  // namespace server
