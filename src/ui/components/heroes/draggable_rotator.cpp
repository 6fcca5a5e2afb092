/*
 * Keeps one angle about a fixed axis and moves it by a speed that follows the finger or is pulled
 * back to rest. OnEnabled resets this state, and OnUpdate then decides whether the touch counts,
 * adjusts the speed and writes the angle to the node. The speed outlives the touch, so a released
 * node coasts while RestoreRotation slows it.
 */
#include "ui/components/heroes/draggable_rotator.h"

#include <algorithm>
#include <utility>

#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"
#include "engine/views/element.h"
#include "ui/components/input/first_touch.h"

namespace ui {

void DraggableRotator::OnEnabled() {
    angle_ = initialAngle;
    rotationSpeed_ = targetSpeed;
    dragEnabled_ = false;
    untilDrag_ = 0.5f;
}

void DraggableRotator::EnableDrag() {
    dragEnabled_ = true;
    if (auto* animator = Owner().Get<Animator>()) animator->SetEnabled(false);
}

void DraggableRotator::OnUpdate() {
    // Longer steps would make the spring swing up.
    const float seconds = std::min(FrameLoop::Current().DeltaTime(), 0.1f);
    // Crosses zero once per enabling, so a later DisableDrag is not undone here.
    if (untilDrag_ > 0 && (untilDrag_ -= seconds) <= 0) EnableDrag();

    if (const auto touch = FirstTouch(); touch && dragEnabled_) {
        // Judged once per touch. Storing the position here makes the first movement zero, which
        // avoids a jump.
        if (!accepted_) {
            accepted_ = std::ranges::any_of(Ui::Current().HitAll(touch->position),
                                            [](const Node* hit) { return hit->Tag() == "DragRotate"; });
            lastTouchPosition_ = touch->position;
        }
        const Vec2 way = touch->position - std::exchange(lastTouchPosition_, touch->position);
        if (!*accepted_) RestoreRotation(seconds);
        // At a sensitivity of 120, moving 10 to the right in one frame asks for -120 degrees a
        // second.
        const float wanted = *accepted_ ? (dragsVertically ? way.y : way.x) * sensitivity / -10 : 0;
        rotationSpeed_ += (wanted - rotationSpeed_) * dragSmooth * seconds;
    } else {
        accepted_.reset();
        RestoreRotation(seconds);
    }

    angle_ += rotationSpeed_ * seconds;
    // Stays within half a turn of the rest angle, so the spring takes the short way: around 0, 190
    // becomes -170.
    if (angle_ > targetAngle + 180) angle_ -= 360;
    if (angle_ < targetAngle - 180) angle_ += 360;
    Owner().SetEulerAngles(rotationAxis * angle_);
}

void DraggableRotator::RestoreRotation(float seconds) {
    if (resetSpeedIntensity > 0) rotationSpeed_ += seconds * resetSpeedIntensity * (targetSpeed - rotationSpeed_);
    if (resetAngleIntensity > 0) {
        rotationSpeed_ += seconds * (resetAngleIntensity * (targetAngle - angle_) - rotationSpeed_ * resetAngleDamp);
    }
}

ELEMENT(DraggableRotator, Widget, sensitivity, dragSmooth, rotationAxis, dragsVertically, resetAngleIntensity,
        resetAngleDamp, targetAngle, initialAngle, resetSpeedIntensity, targetSpeed)

}  // namespace ui
