#pragma once

#include <cstdint>

#include "engine/core/task.h"
#include "engine/ui/optional_ref.h"
#include "engine/ui/pointer.h"
#include "engine/ui/view_event.h"
#include "engine/ui/widget.h"

namespace engine {

enum class HoldState : std::uint8_t { Started, Ended };

// Turns touches on its rectangle, and on the graphics in it, into clicks.
class Button : public Widget, public PressHandler {
public:
    // Released where it was pressed.
    ViewEvent<>& OnClick() { return click_; }
    // Listeners that take their time: further clicks do not reach them until they are done.
    AsyncEvent& OnClickAsync() { return clickAsync_; }
    // Half a second of game time after the press, and the release after that. The click still comes.
    ViewEvent<HoldState>& OnHold() { return hold_; }
    // Ends with the next click.
    Task<> WaitClick(CancellationToken token = {});

    bool IsInteractable() const { return interactable_; }
    virtual void SetInteractable(bool interactable);
    bool IsPressed() const { return press_ != 0; }

    // The first shrinks a little while the button is pressed; the others are seen in one state only.
    OptionalRef<Node> visualRoot;
    OptionalRef<Node> normalLook, pressedLook, disabledLook;
    // See PressHandler: for "tap to continue" and the like, and for what takes something or leads away without a question.
    bool onlyLeaves = false, mayCost = false;
    // Takes nothing from taps that go on, until they have paused.
    bool waitsForPause = false;

    void OnCreated() override;
    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;
    void OnPointerClick(const PointerEvent&) override;
    bool OnlyLeaves() const override { return onlyLeaves; }
    bool MayCost() const override { return mayCost || waitsForPause; }
    bool TakesSecondTry() const override { return !waitsForPause; }
    void OnEnabled() override;
    // A button that goes away under the finger ends its press and its hold.
    void OnDisabled() override { EndPress(); }

protected:
    // Shows the looks of the current state.
    virtual void ShowState();
    // Whether the button and the groups around it react.
    bool Reacts() const;

private:
    void EndPress();
    Task<> WaitForHold(int press, CancellationToken token);

    ViewEvent<> click_;
    AsyncEvent clickAsync_;
    ViewEvent<HoldState> hold_;
    bool interactable_ = true;
    bool holding_ = false;
    int press_ = 0;  // the number of the press that is still down
    int presses_ = 0;
};

}  // namespace engine
