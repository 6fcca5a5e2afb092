#pragma once

#include <memory>

namespace battle {

struct Match;
struct SimulationData;

/// Turns a match into the data that one battle runs on. Throws InvalidMatchError for a match that can't be played.
class SimulationDataFactory {
public:
    static std::shared_ptr<SimulationData> CreateSimulationData(const Match& match);
};

}  // namespace battle
