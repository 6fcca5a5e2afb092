/*
 * Stores and shows a new state before the listeners hear of it. A click flips the state first and
 * then runs the button's own handling.
 */
#include "engine/ui/toggle.h"

namespace engine {

void Toggle::SetOn(bool on) {
    if (on == on_) return;
    SetOnSilently(on);
    toggled_.Raise(on);
}

void Toggle::SetOnSilently(bool on) {
    on_ = on;
    ShowState();
}

void Toggle::ShowState() {
    Button::ShowState();
    if (onLook) onLook->SetActive(on_);
    if (offLook) offLook->SetActive(!on_);
}

void Toggle::OnPointerClick(const PointerEvent& event) {
    if (!Reacts()) return;
    SetOn(!on_);
    Button::OnPointerClick(event);
}

}  // namespace engine
