/*
 * Files inputs by tick and runs them when SetTick names exactly that tick. They stay in their
 * lists afterwards, so one added for a tick that has passed isn't run unless that tick is set
 * again, but still shows up in GetHomeInputsList.
 */
#include "battle/simulation/core/game_input_manager.h"

namespace battle {

GameInputManager::GameInputManager(GameSimulation& simulation, const std::vector<InputData>& recorded)
    : simulation_(simulation) {
    for (const InputData& data : recorded) {
        if (auto input = CreateGameInput(data)) AddInput(std::move(input), Team::Home);
    }
}

void GameInputManager::AddInput(std::unique_ptr<GameInput> input, Team team) {
    TeamInputs& inputs = team == Team::Home ? home_ : visitors_;
    // A new tick gets the index of the list appended next: inputs for ticks 30, 10 and 30 go to
    // lists 0, 1 and 0.
    const auto [list, isNew] = inputs.ListOfTick.try_emplace(input->Tick(), inputs.Lists.size());
    if (isNew) inputs.Lists.emplace_back();
    inputs.Lists[list->second].push_back(std::move(input));
}

void GameInputManager::SetTick(int tick) {
    Run(home_, tick);
    Run(visitors_, tick);
}

void GameInputManager::Run(const TeamInputs& inputs, int tick) {
    const auto list = inputs.ListOfTick.find(tick);
    if (list == inputs.ListOfTick.end()) return;
    for (const auto& input : inputs.Lists[list->second]) input->Run(simulation_);
}

std::vector<InputData> GameInputManager::GetHomeInputsList() const {
    std::vector<InputData> records;
    for (const InputList& list : home_.Lists) {
        for (const auto& input : list) records.push_back(input->Serialize());
    }
    return records;
}

}  // namespace battle
