#pragma once

#include <memory>

#include "engine/core/task.h"
#include "engine/scene/ref.h"

namespace engine {
class Node;
}

namespace battle {

struct Match;
class MatchController;
class StandaloneSimulation;

/// Turns a match into something that runs.
class GameplayFactory {
public:
    /// Loads it into a controller on a new node below `parent`. When something that it needs can't be loaded, the task
    /// fails and the node goes.
    static engine::Task<engine::Ref<MatchController>> CreateMatchController(std::shared_ptr<const Match> match,
                                                                            engine::Ref<engine::Node> parent,
                                                                            float cameraAngle);
    /// Without a screen.
    static std::unique_ptr<StandaloneSimulation> CreateStandaloneSimulation(const Match& match);
};

}  // namespace battle
