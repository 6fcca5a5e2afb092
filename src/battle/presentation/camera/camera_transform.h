/*
 * Bundles position, rotation and orthographic size so that behaviours can fill offsets and the
 * controller can sum them; a cleaned one adds nothing.
 */
#pragma once

#include "engine/core/geometry.h"

namespace engine {
class WorldCamera;
}

namespace battle {

/// A camera's pose, or an offset to one.
struct CameraTransform {
    engine::Vec3 Position;
    /// Degrees.
    engine::Vec3 Euler;
    float OrthographicSize = 0;

    static CameraTransform Zero() { return {}; }
    static CameraTransform FromCamera(engine::WorldCamera& camera);
    void Clean() { *this = Zero(); }
    // Euler angles are added one by one, not combined as rotations.
    CameraTransform operator+(const CameraTransform& other) const {
        return {Position + other.Position, Euler + other.Euler, OrthographicSize + other.OrthographicSize};
    }
};

}  // namespace battle
