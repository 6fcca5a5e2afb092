#pragma once

#include <vector>

namespace engine {

class WorldCamera;
class WorldGraphic;

// Everything that cameras and graphics of the world are enabled in.
class World {
public:
    // Draws what every camera sees. Called once a frame, before the interface; does nothing without a renderer.
    static void Draw();
    // The first half of it: puts together what a camera sees, also without a renderer.
    static void Collect(WorldCamera& camera);

    // In the order of their drawing.
    static const std::vector<WorldCamera*>& Cameras();

private:
    friend class WorldCamera;
    friend class WorldGraphic;
    static std::vector<WorldCamera*> cameras_;
    static std::vector<WorldGraphic*> graphics_;
};

}  // namespace engine
