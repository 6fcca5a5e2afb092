/*
 * Advances a match by one tick per call and hands its progress and its end to two optional
 * callbacks. The end comes over the simulation's event bus, subscribed to in the constructor;
 * progress is worked out from the tick number after each step.
 */
#include "battle/presentation/match/standalone_simulation.h"

#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/events/match_events.h"

namespace battle {
namespace {

constexpr int ProgressTicks = 20;

}  // namespace

StandaloneSimulation::StandaloneSimulation(std::shared_ptr<SimulationData> simulationData)
    : simulation_(std::make_unique<GameSimulation>(std::move(simulationData))) {
    simulation_->Events().Subscribe<OnMatchEndEvent>([this](const OnMatchEndEvent& end) {
        matchEnded_ = true;
        if (OnMatchEnd) {
            OnMatchEnd(false, end.HomeVictory, end.WaveIndex, end.TotalDamageHome, end.TotalDamageVisitor,
                       end.TotalDamageOnBoss, end.BaseHPHome, end.BaseHPVisitor, end.HomeStatistics);
        }
    });
}

// Defined here because the header only declares GameSimulation, and unique_ptr needs the complete
// type to delete it.
StandaloneSimulation::~StandaloneSimulation() = default;

void StandaloneSimulation::Update() {
    simulation_->Update();
    const int tick = simulation_->Tick();
    if (tick % ProgressTicks != 0 || !OnMatchProgress) return;
    // The match's full length in ticks; at zero the division below is skipped.
    const Fix64 length = Fix64(simulation_->MatchDuration()) * Constants::TicksPerSec;
    if (length > Fix64::Zero) OnMatchProgress((Fix64(tick) / length).ToFloat());
}

}  // namespace battle
