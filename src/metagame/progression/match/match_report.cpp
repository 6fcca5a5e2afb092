/*
 * Gathers what the server is told of a finished battle from three sources: the score and the
 * barriers from the end event, the identity and seed from the match, and the player's inputs from
 * the simulation by way of the match. The match is changed on the way.
 */
#include "metagame/progression/match/match_report.h"

#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/events/match_events.h"
#include "battle/simulation/match/match.h"
#include "battle/simulation/match/match_json.h"
#include "battle/simulation/match/match_record.h"

namespace metagame {

MatchReport MatchReport::FromBattle(battle::Match& match, battle::GameSimulation& simulation,
                                    const battle::OnMatchEndEvent& end) {
    // Has to come first: the JSON, the inputs and the buffs below are all read from the match and
    // would lack what the simulation recorded.
    battle::RecordInputs(simulation, match);
    MatchReport report;
    // Filled by position, so the order must follow the fields of MatchScore. Swapped damage totals
    // would still compile.
    report.Score = {end.HomeVictory,        end.WaveIndex,         end.TotalDamageHome,
                    end.TotalDamageVisitor, end.TotalDamageOnBoss, end.HeroesCount};
    report.MatchType = match.MatchType;
    report.MatchIndex = match.MatchIndex;
    report.MatchId = match.MatchId.value_or("");
    report.Seed = match.Seed;
    report.EngineHash = match.EngineHash.value_or("");
    report.MatchData = battle::ToJson(match);
    // An input without a text stays in the list as an empty one, so the others keep their
    // positions.
    for (const auto& input : *match.InputsData) report.Inputs.push_back(input.value_or(""));
    report.BuffInfos = BuffInfo::FromBuffInputs(*match.BuffInputsData);
    report.BarrierHpHome = end.BaseHPHome;
    report.BarrierHpVisitor = end.BaseHPVisitor;
    report.FinalTick = end.FinalTick;
    return report;
}

}  // namespace metagame
