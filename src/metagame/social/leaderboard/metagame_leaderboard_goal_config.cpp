/*
 * Finds a leaderboard's goals by its key and instantiates the configuration template for this
 * type.
 */
#include "metagame/social/leaderboard/metagame_leaderboard_goal_config.h"

#include <algorithm>

#include "metagame/framework/config/configuration.h"

namespace metagame {

// Points into LeaderboardGoals, so it holds only while that vector is unchanged. Of duplicate
// keys, the first wins.
const MetagameLeaderboardGoalConfig::LeaderboardGoalItem* MetagameLeaderboardGoalConfig::GetLeaderboardGoal(
    std::string_view leaderboardKey) const {
    const auto item = std::ranges::find(LeaderboardGoals, leaderboardKey, &LeaderboardGoalItem::LeaderboardKey);
    return item == LeaderboardGoals.end() ? nullptr : &*item;
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameLeaderboardGoalConfig>;
