/*
 * Replaces both input lists of the match with what the simulation holds: as JSON texts the initial
 * buffs and then the home inputs, and as pairs the buffs chosen in battle.
 */
#include "battle/simulation/match/match_record.h"

#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/match/match.h"
#include "battle/simulation/match/match_json.h"

namespace battle {

void RecordInputs(GameSimulation& simulation, Match& match) {
    // Starts an empty list even if the match had one, so recording again doesn't double it.
    auto& inputs = match.InputsData.emplace();
    for (const auto& [index, targetKey] : simulation.SimulationData().BuffCollectionData.InitialBuffInputs) {
        inputs.push_back(ToJson(BuffSelectionGameInput(0, index, targetKey).Serialize()));
    }
    for (const InputData& input : simulation.InputManager().GetHomeInputsList()) inputs.push_back(ToJson(input));

    auto& buffs = match.BuffInputsData.emplace();
    for (const auto& [index, targetKey] : simulation.BuffsManager().GetBuffInputsList()) {
        buffs.emplace_back(index, targetKey);
    }
}

}  // namespace battle
