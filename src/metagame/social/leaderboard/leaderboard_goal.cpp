/*
 * Copies goal progress out of protocol messages, so the results stay valid after the messages are
 * gone.
 */
#include "metagame/social/leaderboard/leaderboard_goal.h"

#include "metagame/framework/player/player_name.h"
#include "protocol/data_leaderboard_goal.pb.h"

namespace metagame {

LeaderboardGoalPlayerInfo::LeaderboardGoalPlayerInfo(const protos::DataLeaderboardGoalPlayerInfo& message)
    : Username(NameOrDefault(message.username())),
      ClubBadgeMask(message.clubbadgemask()),
      UnixAchievedAt(message.unixachievedat()) {}

// AchievedGoals is a count while goal indexes start at 0: with 3 achieved, indexes 0 to 2 pass
// HasAchievedGoalIndex.
LeaderboardGoal::LeaderboardGoal(const protos::DataLeaderboardGoal& message)
    : AchievedGoals(message.achievedgoals()), PlayerInfos(message.playerinfos().begin(), message.playerinfos().end()) {}

// Indexes are taken over as sent, without sorting, so HasClaimedGoalIndex searches them all.
PlayerLeaderboardGoal::PlayerLeaderboardGoal(const protos::DataPlayerLeaderboardGoal& message)
    : CollectedGoalIndexes(message.collectedgoalindexes().begin(), message.collectedgoalindexes().end()) {}

}  // namespace metagame
