#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "metagame/progression/match/match_result.h"

namespace battle {
class GameSimulation;
struct Match;
struct OnMatchEndEvent;
}  // namespace battle

namespace metagame {

// A battle that has ended, as the game tells the server.
struct MatchReport {
    // Writes what the player did into the match, too.
    static MatchReport FromBattle(battle::Match& match, battle::GameSimulation& simulation,
                                  const battle::OnMatchEndEvent& end);

    bool IsSkipped = false;  // never shown: the server alone knows how it went
    MatchResult::MatchScore Score;
    battle::MatchType MatchType = battle::MatchType::None;
    std::int32_t MatchIndex = 0;
    std::string MatchId;
    std::uint64_t Seed = 0;
    std::string EngineHash;
    std::string MatchData;            // the whole match as JSON
    std::vector<std::string> Inputs;  // what the player did
    std::vector<BuffInfo> BuffInfos;
    std::int32_t BarrierHpHome = 0;
    std::int32_t BarrierHpVisitor = 0;
    std::int32_t FinalTick = 0;
};

}  // namespace metagame
