#pragma once

#include <memory>

namespace battle {

struct Match;
struct SimulationData;

/// Turns a match into the data that one battle runs on. Throws InvalidMatchError for a match that can't be played.
class SimulationDataFactory {
public:
    /// What to do with a line of a wave that names no enemy of the match: nothing can come out of it.
    enum class UnknownEnemies { Skip, Refuse };

    static std::shared_ptr<SimulationData> CreateSimulationData(const Match& match,
                                                                UnknownEnemies unknown = UnknownEnemies::Skip);
};

}  // namespace battle
