#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "metagame/economy/rewards/reward_applier.h"
#include "metagame/framework/metagame_client.h"
#include "metagame/social/leaderboard/leaderboard.h"
#include "metagame/social/leaderboard/leaderboard_goal.h"

namespace metagame {

// The leaderboards and their goals. Nothing is kept: who asks gets what the server knows now.
class MetagameLeaderboardClient final : public MetagameClient {
public:
    template <class... T>
    using AnswerCallback = Callback<const T&...>;
    using CanCollectByKey = std::map<std::string, bool, std::less<>>;

    explicit MetagameLeaderboardClient(MetagameProvider& provider) : MetagameClient(provider), rewards_(provider) {}

    // And again whenever the player may have reached a goal.
    void OnLoggedIn() override;
    void OnNewDay() override { HasLeaderboardGoalToCollect({}, {}); }

    void GetLeaderboard(const std::string& leaderboardKey, AnswerCallback<Leaderboard> success,
                        FailureCallback failure);
    // Only the first of each.
    void GetLeaderboardsTop1Players(const std::vector<std::string>& leaderboardKeys,
                                    AnswerCallback<std::vector<Leaderboard>> success, FailureCallback failure);
    void GetLeaderboardGoal(const std::string& leaderboardKey,
                            AnswerCallback<LeaderboardGoal, PlayerLeaderboardGoal> success, FailureCallback failure);
    void GetLeaderboardGoalTopPlayers(const std::string& leaderboardKey, std::int32_t goalIndex,
                                      AnswerCallback<std::vector<LeaderboardGoalPlayerInfo>> success,
                                      FailureCallback failure);
    // Tells the badges, too.
    void HasLeaderboardGoalToCollect(AnswerCallback<CanCollectByKey> success, FailureCallback failure);
    // For a goal that has been achieved. The player has the reward at once, and the goal counts as collected.
    RewardsOutput CollectLeaderboardGoal(const std::string& leaderboardKey, std::int32_t goalIndex,
                                         PlayerLeaderboardGoal& playerLeaderboardGoal, SuccessCallback success,
                                         FailureCallback failure);

private:
    // How far the player is where there are goals: the campaign's are its chapters, the towers' some of their floors.
    struct Progress {
        bool IsOpen = false;
        std::int32_t Chapter = 0, TowerFloors = 0;
        bool operator==(const Progress&) const = default;
    };
    Progress GetProgress() const;
    void AskAfterProgress();

    RewardApplier rewards_;
    Progress progress_;
    std::vector<engine::Subscription> progressChanges_;
};

}  // namespace metagame
