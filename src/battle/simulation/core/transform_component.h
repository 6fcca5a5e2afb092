#pragma once

#include "battle/simulation/math/vec2.h"

namespace battle {

/// Where an entity stands and where it goes; all its components share it.
struct TransformComponent {
    Vec2 Position;
    Vec2 Velocity;
};

}  // namespace battle
