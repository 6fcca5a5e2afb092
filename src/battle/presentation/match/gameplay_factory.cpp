/*
 * Turns a match into simulation data and hands that to a controller with a picture or to a
 * simulation without one. For the former, a guard owns the new node until loading has succeeded.
 */
#include "battle/presentation/match/gameplay_factory.h"

#include "battle/presentation/match/match_controller.h"
#include "battle/presentation/match/standalone_simulation.h"
#include "battle/simulation/match/match.h"
#include "battle/simulation/match/simulation_data_factory.h"
#include "engine/scene/node.h"

namespace battle {

namespace {

/// Takes the controller's node away unless it is kept.
class Unfinished {
public:
    // Lives in the coroutine across the wait, so an exception from LoadMatch destroys the node on
    // the way out. Keep empties the guard, and its destructor then does nothing.
    explicit Unfinished(engine::Ref<MatchController> controller) : controller_(std::move(controller)) {}
    Unfinished(const Unfinished&) = delete;
    Unfinished& operator=(const Unfinished&) = delete;
    ~Unfinished() {
        if (controller_) controller_->Owner().Destroy();
    }
    engine::Ref<MatchController> Keep() { return std::exchange(controller_, {}); }

private:
    engine::Ref<MatchController> controller_;
};

}  // namespace

engine::Task<engine::Ref<MatchController>> GameplayFactory::CreateMatchController(std::shared_ptr<const Match> match,
                                                                                  engine::Ref<engine::Node> parent,
                                                                                  float cameraAngle) {
    // Comes before the node is made, so data that can't be built leaves nothing to clear away.
    auto data = SimulationDataFactory::CreateSimulationData(*match);
    MatchController& controller = parent->AddChild("MatchController").Add<MatchController>();
    Unfinished unfinished{&controller};
    auto load = controller.LoadMatch(std::move(data), match->SceneId.value_or(""), cameraAngle);
    co_await load;
    co_return unfinished.Keep();
}

std::unique_ptr<StandaloneSimulation> GameplayFactory::CreateStandaloneSimulation(const Match& match) {
    return std::make_unique<StandaloneSimulation>(SimulationDataFactory::CreateSimulationData(match));
}

}  // namespace battle
