#pragma once

#include <string>
#include <vector>

#include "battle/simulation/data/match_type.h"
#include "metagame/economy/rewards/reward_applier.h"
#include "metagame/framework/metagame_client.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "metagame/social/leaderboard/leaderboard.h"
#include "metagame/social/pvp/pvp_arena_match_record.h"

namespace metagame {

class MetagamePvPCache;

// Battles against the teams of other players, in the arena or the legends.
class MetagamePvPClient : public MetagameClient {
public:
    using AnswerCallback = Callback<bool>;
    using OpponentsCallback = Callback<const std::vector<LeaderboardPlayer>&>;
    using Stages = std::vector<MetagameStagesConfig::StageConfig>;

    // `matchType` is PvpArena or PvpLegends.
    MetagamePvPClient(MetagameProvider& provider, battle::MatchType matchType);

    void SubscribeToRoutes() override;
    // Lets the badges know.
    void OnLoggedIn() override;
    void OnNewDay() override { OnLoggedIn(); }

    // The new ladder is in the cache then. Returns the rewards that were due to the player, who has them.
    engine::Task<Result<RewardsOutput>> RefreshLeaderboard();
    void GetPossibleOpponents(OpponentsCallback success, FailureCallback failure);
    // The teams that the player would meet, a stage for each battle of the row.
    engine::Task<Result<Stages>> GetPreMatchEnemies(std::string enemyPlayerId);
    // The next battles will be against them, as they are now.
    engine::Task<Result<Stages>> SetMatchEnemy(std::string enemyPlayerId);

    // False at once while the mode is locked.
    void HasRewardToReceive(AnswerCallback success, FailureCallback failure);
    void HasNewMatchRecords(AnswerCallback success, FailureCallback failure);
    engine::Task<Result<std::vector<PvPArenaMatchRecord>>> GetMatchRecords();
    // The player has looked at them: the badge goes out at once.
    engine::Task<Result<>> MarkSeenMatchRecords();

private:
    MetagamePvPCache& Cache() const;
    bool IsArena() const { return matchType_ == battle::MatchType::PvpArena; }
    bool IsOpen() const;
    void ShowReward(bool hasReward);
    void ShowNewMatchRecords(bool hasNewMatchRecords);

    const battle::MatchType matchType_;
    RewardApplier rewards_;
};

}  // namespace metagame
