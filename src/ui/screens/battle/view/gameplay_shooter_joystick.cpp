/*
 * Turns the drag of a finger into movement on the ground plane y = 0. The drag handlers just
 * record screen positions; GetNextDisplacement, when polled, projects the previous and the current
 * one and returns the difference. Before Setup has given it a camera, the result is zero.
 */
#include "ui/screens/battle/view/gameplay_shooter_joystick.h"

#include "engine/ui/ui.h"
#include "engine/views/element.h"
#include "engine/world/world_camera.h"

namespace ui {

ELEMENT(GameplayShooterJoystick, Widget, hint)

void GameplayShooterJoystick::Setup(WorldCamera& camera) {
    camera_ = &camera;
    SetVisible(true);
}

void GameplayShooterJoystick::OnPrepareDrag(const PointerEvent& event) {
    // Both start at the press, so the gap from the end of the last drag doesn't count as movement.
    pointer_ = lastPointer_ = event.position;
    hint->SetActive(false);
    JoystickPressed.Invoke();
}

void GameplayShooterJoystick::OnDrag(const PointerEvent& event) {
    pointer_ = event.position;
}

Vec3 GameplayShooterJoystick::GetNextDisplacement() {
    if (!camera_ || pointer_ == lastPointer_) return {};
    // Both are seen from where the camera is now: it follows the heroes, and its own way must not count.
    return GroundUnder(pointer_) - GroundUnder(std::exchange(lastPointer_, pointer_));
}

Vec3 GameplayShooterJoystick::GroundUnder(Vec2 place) const {
    const Ui& ui = Ui::Current();
    const auto at = [&](float depth) {
        const Vec2 pixel = ui.ToScreen(place);
        return camera_->Now().ScreenToWorld({pixel.x, pixel.y, depth}, ui.GetScreen().size);
    };
    const Vec3 from = at(0), way = at(1) - from;
    // Follows the ray until y is 0: from a height of 10 with a way of -2, that is 5 ways on. A ray
    // level with the ground never meets it, so its start is returned and nothing is divided by
    // zero.
    return way.y == 0 ? from : from - way * (from.y / way.y);
}

}  // namespace ui
