#pragma once

#include <vector>

#include "engine/core/geometry.h"

namespace engine {

class Light;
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

    // The light in which figures and sprites are seen: the surroundings' and that of every lamp, multiplied. White
    // leaves their colours as they are.
    static Color Lighting();
    static Color AmbientLight() { return ambientLight_; }
    static void SetAmbientLight(Color color) { ambientLight_ = color; }

private:
    friend class Light;
    friend class WorldCamera;
    friend class WorldGraphic;
    static std::vector<WorldCamera*> cameras_;
    static std::vector<WorldGraphic*> graphics_;
    static std::vector<Light*> lights_;
    static Color ambientLight_;
};

}  // namespace engine
