#pragma once

namespace battle {

class GameSimulation;
struct Match;

/// Writes what the player did in a battle into its match, in the form of the match report: the inputs, and the buffs
/// chosen during the battle in place of the initial ones. These go in front of the inputs, at tick 0, so that the
/// match still runs to the same result; the rules pass over inputs of that tick.
void RecordInputs(GameSimulation& simulation, Match& match);

}  // namespace battle
