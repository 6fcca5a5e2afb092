/*
 * Turns a press into the button's look and its events. A pointer down numbers the press and starts
 * a wait for the hold; pointer up or disabling resets the number, so that a wait still running
 * comes to nothing. The click arrives as an event of its own and reaches the plain listeners
 * before the asynchronous ones.
 */
#include "engine/ui/button.h"

#include "engine/core/frame_loop.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"

namespace engine {

namespace {

constexpr double HoldTime = 0.5;
constexpr float PressedScale = 0.95f;

void Show(const Ref<Node>& look, bool shown) {
    if (look) look->SetActive(shown);
}

}  // namespace

bool Button::Reacts() const {
    return interactable_ && ActiveAndEnabled() && CanvasGroup::IsInteractable(Owner());
}

void Button::SetInteractable(bool interactable) {
    interactable_ = interactable;
    ShowState();
}

void Button::ShowState() {
    // Without a pressedLook the normal look stays on during a press, so that the button does not
    // vanish.
    Show(normalLook, interactable_ && !(IsPressed() && pressedLook));
    Show(pressedLook, interactable_ && IsPressed());
    Show(disabledLook, !interactable_);
}

void Button::OnCreated() {
    if (!Owner().Get<Graphic>()) Owner().Add<TouchArea>();
}

void Button::OnEnabled() {
    if (visualRoot) visualRoot->SetScale({1, 1, 1});
    press_ = 0;
    ShowState();
}

void Button::OnPointerDown(const PointerEvent&) {
    if (!Reacts()) return;
    if (visualRoot) visualRoot->SetScale({PressedScale, PressedScale, PressedScale});
    press_ = ++presses_;
    ShowState();
    WaitForHold(press_, LifeToken()).Forget();
}

Task<> Button::WaitForHold(int press, CancellationToken token) {
    co_await Delay(HoldTime, token);
    // If press 1 has ended and press 2 is down when the first wait runs out, 2 != 1 and no hold
    // starts too early.
    if (press_ != press) co_return;
    holding_ = true;
    hold_.Raise(HoldState::Started);
}

void Button::EndPress() {
    press_ = 0;
    if (std::exchange(holding_, false)) hold_.Raise(HoldState::Ended);
}

void Button::OnPointerUp(const PointerEvent&) {
    EndPress();
    if (interactable_ && visualRoot) visualRoot->SetScale({1, 1, 1});
    ShowState();
}

void Button::OnPointerClick(const PointerEvent&) {
    if (!Reacts()) return;
    // A listener may destroy the button, so the Ref is asked before another member is touched.
    const Ref<Button> self = this;
    click_.Raise();
    if (self) clickAsync_.Raise();
}

Task<> Button::WaitClick(CancellationToken token) {
    CompletionSource<> clicked;
    const Subscription click = click_.Subscribe([clicked] { clicked.SetValue(); });
    const Subscription cancel = token.OnCancel([clicked] { clicked.SetCancelled(); });
    const Task<> task = clicked.Task();
    co_await task;
}

}  // namespace engine
