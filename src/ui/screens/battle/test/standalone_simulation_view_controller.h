#pragma once

#include <memory>

#include "engine/ui/button.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/battle/test/simulation_bars.h"

namespace battle {
struct Match;
}

namespace ui {

class StandaloneSimulationView final : public CanvasView {
public:
    Ref<SimulationBars> scoreDiff, scoreAggregation;
    Ref<Node> lockPanel;
    Ref<Label> progressLabel;
    Ref<Button> playButton;
};

// For developers: plays one match a hundred times without a picture, each with another seed, and charts the scores.
class StandaloneSimulationViewController final : public ViewControllerOf<StandaloneSimulationView> {
public:
    StandaloneSimulationViewController(StandaloneSimulationView& view, UIContext& context);

    void Setup(std::shared_ptr<battle::Match> match) { match_ = std::move(match); }

private:
    void PresentImplementation() override;
    Task<> RunSimulations();

    std::shared_ptr<battle::Match> match_;
};

}  // namespace ui
