/*
 * Builds leaderboards from the server's messages, keeping the players in the order received.
 */
#include "metagame/social/leaderboard/leaderboard.h"

#include "metagame/framework/player/player_name.h"
#include "protocol/data_leaderboard.pb.h"

namespace metagame {

// Power is not read from the message and stays 0 until somebody else sets it. A missing position
// arrives as 0, which HasPosition takes for unranked.
LeaderboardPlayer::LeaderboardPlayer(const protos::DataLeaderboardPlayer& message)
    : PlayerId(message.playerid()),
      Username(NameOrDefault(message.username())),
      LeaderboardKey(message.leaderboardkey()),
      ClubBadgeMask(message.clubbadgemask()),
      Position(message.position()),
      Score(message.score()) {}

Leaderboard::Leaderboard(const protos::DataLeaderboard& message)
    : LeaderboardKey(message.leaderboardkey()),
      Players(message.players().begin(), message.players().end()),
      CurrentPlayer(message.currentplayer()) {}

}  // namespace metagame
