#pragma once

#include <map>
#include <memory>
#include <vector>

#include "battle/simulation/core/game_input.h"
#include "battle/simulation/data/team.h"

namespace battle {

/// Keeps the players' inputs until their tick, and afterwards for the record.
class GameInputManager {
public:
    /// Recorded inputs become the home team's.
    GameInputManager(GameSimulation& simulation, const std::vector<InputData>& recorded);

    void AddInput(std::unique_ptr<GameInput> input, Team team);
    /// Runs the inputs of a tick, the home team's first.
    void SetTick(int tick);
    /// All inputs of the home team, also those that never ran, grouped by tick in the order the ticks came up.
    std::vector<InputData> GetHomeInputsList() const;

private:
    using InputList = std::vector<std::unique_ptr<GameInput>>;
    struct TeamInputs {
        /// One list for each tick, in the order in which the ticks came up.
        std::vector<InputList> Lists;
        std::map<int, std::size_t> ListOfTick;
    };

    void Run(const TeamInputs& inputs, int tick);

    GameSimulation& simulation_;
    TeamInputs home_;
    TeamInputs visitors_;
};

}  // namespace battle
