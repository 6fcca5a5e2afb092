#pragma once

#include <optional>

#include "engine/ui/widget.h"

namespace ui {

using namespace engine;

// Turns its node when the player drags, and lets it swing back. A drag counts if it begins on an element with
// tag="DragRotate".
class DraggableRotator final : public Widget {
public:
    float sensitivity = 120;
    float dragSmooth = 5;
    Vec3 rotationAxis{0, 1, 0};
    bool dragsVertically = false;
    // The spring towards the angle of rest; 0: none.
    float resetAngleIntensity = 2, resetAngleDamp = 3;
    float targetAngle = 0, initialAngle = 0;
    // The pull towards a spin of its own, in degrees a second; 0: none.
    float resetSpeedIntensity = 0, targetSpeed = 0;

    void EnableDrag();
    void DisableDrag() { dragEnabled_ = false; }

    void OnEnabled() override;
    void OnUpdate() override;

private:
    void RestoreRotation(float seconds);

    bool dragEnabled_ = false;
    float untilDrag_ = 0;
    float angle_ = 0, rotationSpeed_ = 0;
    Vec2 lastTouchPosition_;
    std::optional<bool> accepted_;  // of the touch that is down
};

}  // namespace ui
