/*
 * Keeps an on/off state together with the two nodes that show it.
 */
#include "ui/components/buttons/toggle_button.h"

#include "engine/views/element.h"

namespace ui {

using namespace engine;

void ToggleButton::SetState(bool on) {
    isOn_ = on;
    if (toggleStateOn) toggleStateOn->SetActive(on);
    if (toggleStateOff) toggleStateOff->SetActive(!on);
}

void ToggleButton::OnCreated() {
    BasicButton::OnCreated();
    // Brings the nodes in line with isOn_, which is true unless SetState has run before.
    SetState(isOn_);
}

void ToggleButton::OnPointerClick(const PointerEvent& event) {
    BasicButton::OnPointerClick(event);
    if (!Reacts()) return;
    // The state changes before the event, so a listener that reads IsOn gets the value it is
    // handed.
    SetState(!isOn_);
    toggled_.Raise(isOn_);
}

ELEMENT(ToggleButton, BasicButton, toggleStateOn, toggleStateOff, SetState, OnToggle)

}  // namespace ui
