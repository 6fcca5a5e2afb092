/*
 * Converts the server's ladder and its players into the game's own structures. Both the listed
 * players and the current one pass through the same conversion, which joins the general
 * leaderboard data with the team power.
 */
#include "metagame/social/pvp/pvp_arena_leaderboard.h"

#include "metagame/economy/rewards/rewards_output.h"
#include "protocol/data_pvp_arena.pb.h"

namespace metagame {

LeaderboardPlayer ToPvPArenaLeaderboardPlayer(const protos::DataPvPArenaLeaderboardPlayer& message) {
    LeaderboardPlayer player(message.dataleaderboardplayer());
    player.Power = message.power();
    return player;
}

PvPArenaLeaderboard::PvPArenaLeaderboard(const protos::DataPvPArenaLeaderboard& message)
    : Id(message.id()),
      UnixFreezeAt(message.unixfreezeat()),
      UnixFinishAt(message.unixfinishat()),
      UnixDailyRewardAt(message.unixdailyrewardat()),
      DailyRewards(ToRewards(message.dailyrewards())),
      SeasonRewards(ToRewards(message.seasonrewards())) {
    // These members belong to the base Leaderboard, so they can't stand in the initializer list
    // above.
    LeaderboardKey = message.leaderboardkey();
    for (const auto& player : message.players()) Players.push_back(ToPvPArenaLeaderboardPlayer(player));
    CurrentPlayer = ToPvPArenaLeaderboardPlayer(message.currentplayer());
}

}  // namespace metagame
