/*
 * Plays one match a hundred times side by side, spread over frames, and hands the collected scores
 * to two charts. A click on the play button starts the coroutine, which first builds the
 * simulations, then advances them a few ticks a frame while the lock panel is active and a label
 * shows the share done. The match must be given through Setup before presenting, for without one
 * the screen closes at once.
 */
#include "ui/screens/battle/test/standalone_simulation_view_controller.h"

#include <fmt/format.h>

#include <numeric>

#include "battle/presentation/match/gameplay_factory.h"
#include "battle/presentation/match/standalone_simulation.h"
#include "battle/simulation/match/match.h"
#include "engine/core/random.h"
#include "ui/framework/screen.h"
#include "ui/screens/battle/screens.h"

namespace ui {

ELEMENT(StandaloneSimulationView, CanvasView, scoreDiff, scoreAggregation, lockPanel, progressLabel, playButton)
SCREEN(StandaloneSimulationViewController, "StandaloneSimulationView")

StandaloneSimulationViewController::StandaloneSimulationViewController(StandaloneSimulationView& view,
                                                                       UIContext& context)
    : ViewControllerOf(view, context) {
    OnClick(view_->playButton, &StandaloneSimulationViewController::RunSimulations);
}

void StandaloneSimulationViewController::PresentImplementation() {
    if (!match_) Close();
}

Task<> StandaloneSimulationViewController::RunSimulations() {
    constexpr std::size_t Runs = 100;
    constexpr int TicksInAFrame = 8;
    SimulationScores scores;
    std::vector<float> progresses(Runs);
    std::vector<std::unique_ptr<battle::StandaloneSimulation>> simulations;
    for (float& progress : progresses) {
        // The seed is written into the shared match before the simulation is created from it, and
        // the match keeps the last one afterwards. Seeds are drawn independently, so two runs may
        // get the same.
        match_->Seed = static_cast<std::uint64_t>(Chance().Range(0, 999'999));
        auto& simulation = *simulations.emplace_back(battle::GameplayFactory::CreateStandaloneSimulation(*match_));
        // The captured reference stays valid because progresses has its full size from the start
        // and lives in the coroutine's frame.
        simulation.OnMatchProgress = [&progress](float share) { progress = share; };
        simulation.OnMatchEnd = [&](bool, bool, int, std::int64_t home, std::int64_t visitor, auto&&...) {
            scores.emplace_back(home, visitor);
            progress = 1;
        };
    }

    view_->lockPanel->SetActive(true);
    while (scores.size() < Runs) {
        // A finished match adds 1: with 50 finished and 50 halfway the sum is 75, shown as 75.00%.
        view_->progressLabel->SetText(
            fmt::format("{:05.2f}%", std::reduce(progresses.begin(), progresses.end()) * 100 / Runs));
        co_await Frames(1, DismissCancellationToken());
        for (const auto& simulation : simulations) {
            for (int tick = 0; tick < TicksInAFrame; ++tick) simulation->Update();
        }
    }
    view_->lockPanel->SetActive(false);
    view_->scoreDiff->Setup(GetScoreDiffs(scores));
    view_->scoreAggregation->Setup(GetScoreAggregation(scores));
}

}  // namespace ui
