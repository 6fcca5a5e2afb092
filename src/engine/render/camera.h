#pragma once

#include <optional>

#include "engine/core/geometry.h"
#include "engine/render/texture.h"

namespace engine {

// An orthographic camera in a world whose y points up. Without rotation it looks along +z.
struct Camera {
    Vec3 position;
    Quat rotation;
    float orthographicSize = 5;  // half of the height that it sees
    float nearPlane = 0.3f, farPlane = 1000;
    std::optional<Color> clearColor;  // none: draws over what is there
    TextureRef target;                // none: the window

    // From the world to the corners (-1, -1, -1) to (1, 1, 1) of the picture. Aspect: its width / height.
    Transform View(float aspect) const;
    // Pixels count from the bottom left corner; z is the distance from the camera.
    Vec3 WorldToScreen(const Vec3& world, Vec2 screenSize) const;
    Vec3 ScreenToWorld(const Vec3& screen, Vec2 screenSize) const;
    Vec3 Forward() const;
};

}  // namespace engine
