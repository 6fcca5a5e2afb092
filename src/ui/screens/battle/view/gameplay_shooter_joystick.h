#pragma once

#include "engine/ui/pointer.h"
#include "engine/ui/widget.h"
#include "ui/components/input/action_onboarding.h"

namespace engine {
class WorldCamera;
}

namespace ui {

// Turns a drag over the field into a way on its ground: the heroes follow the finger one to one.
class GameplayShooterJoystick final : public Widget, public PressHandler, public DragHandler {
public:
    // Tells what to do, until the player has done it.
    Ref<Node> hint;
    ActionOnboarding<> JoystickPressed;

    void Setup(WorldCamera& camera);
    // How far the point under the finger has moved since the last call.
    Vec3 GetNextDisplacement();

    void OnPrepareDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;

private:
    Vec3 GroundUnder(Vec2 place) const;

    Ref<WorldCamera> camera_;
    Vec2 pointer_, lastPointer_;
};

}  // namespace ui
