#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "battle/simulation/data/match_type.h"
#include "metagame/economy/rewards/reward.h"
#include "metagame/progression/match/buff_info.h"

namespace protos {
class DataMatchResult;
}

namespace metagame {

// How a battle has ended, or a stage of several battles.
struct MatchResult {
    struct MatchScore {
        bool Won = false;
        std::int32_t WaveIndex = 0;
        std::int64_t TotalDamageHome = 0;
        std::int64_t TotalDamageVisitor = 0;
        std::int64_t TotalDamageOnBoss = 0;
        std::int32_t HeroesCount = 0;
    };
    // What the battle has changed in a ranking.
    struct MatchResultLeaderboardScore {
        std::string LeaderboardKey;
        std::int64_t PlayerPosition = 0;
        std::int64_t PlayerScore = 0;
        std::int64_t EnemyScore = 0;
        std::int64_t PlayerScoreDelta = 0;
        std::int64_t EnemyScoreDelta = 0;
    };

    MatchResult() = default;
    // As the game itself has seen a battle.
    MatchResult(battle::MatchType matchType, std::int32_t matchIndex, const MatchScore& score,
                std::vector<BuffInfo> buffInfos);
    explicit MatchResult(const protos::DataMatchResult& message);

    bool Draw() const { return false; }
    bool HasLeaderboardScore() const { return LeaderboardScore.has_value(); }
    bool HasMultipleMatches() const { return AllMatchesScores.size() > 1; }
    bool HasPlayedAllMatches() const { return GetNextMatchIndex() < 0; }
    // -1 when there is none left.
    std::int32_t GetNextMatchIndex() const;

    battle::MatchType MatchType = battle::MatchType::None;
    std::int32_t MatchIndex = 0;
    bool Won = false;
    std::int32_t WaveIndex = 0;
    std::optional<MatchResultLeaderboardScore> LeaderboardScore;
    std::vector<Reward> Rewards;                              // those that the player has received
    std::vector<std::optional<MatchScore>> AllMatchesScores;  // nothing for those that are still to be played
    std::vector<BuffInfo> BuffInfos;
};

}  // namespace metagame
