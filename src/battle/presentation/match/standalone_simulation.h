#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "base/ordered_map.h"

namespace battle {

class GameSimulation;
struct SimulationData;

/// Runs a match without a screen, as fast as its owner asks for ticks.
class StandaloneSimulation {
public:
    explicit StandaloneSimulation(std::shared_ptr<SimulationData> simulationData);
    ~StandaloneSimulation();

    /// Every 20 ticks: the share of the match's full length.
    std::function<void(float progress)> OnMatchProgress;
    std::function<void(bool skipped, bool won, int waveIndex, int64_t totalDamageHome, int64_t totalDamageVisitor,
                       int64_t totalDamageOnBoss, int baseHPHome, int baseHPVisitor,
                       const base::OrderedMap<std::string, int64_t>& stats)>
        OnMatchEnd;

    /// Runs one tick. Nothing is left to do once the match has ended.
    void Update();
    bool IsMatchEnded() const { return matchEnded_; }
    GameSimulation& Simulation() const { return *simulation_; }

private:
    std::unique_ptr<GameSimulation> simulation_;
    bool matchEnded_ = false;
};

}  // namespace battle
