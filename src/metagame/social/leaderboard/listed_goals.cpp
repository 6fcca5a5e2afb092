/*
 * Counts the goals to show by searching the campaign's points from the back, while other
 * leaderboards list all of theirs.
 */
#include "metagame/social/leaderboard/listed_goals.h"

#include "metagame/progression/stages/metagame_chapters_config.h"
#include "metagame/social/leaderboard/leaderboards.h"

namespace metagame {

std::int32_t CountListedGoals(const MetagameLeaderboardGoalConfig::LeaderboardGoalItem& goals,
                              const MetagameChaptersConfig& chapters) {
    if (goals.LeaderboardKey == Leaderboards::Campaign) {
        // With points 2, 5 and 9 and 5 chapters, the limit is 6, so index 1 is returned.
        for (std::size_t i = goals.GoalPoints.size(); i-- > 0;) {
            if (goals.GoalPoints[i] <= chapters.ChaptersCount() + 1) return static_cast<std::int32_t>(i);
        }
    }
    return static_cast<std::int32_t>(goals.GoalPoints.size());
}

}  // namespace metagame
