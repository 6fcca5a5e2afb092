/*
 * Passes a tap on through Click, so the close button's own Reacts check, handlers and sound apply
 * to it.
 */
#include "ui/components/buttons/overlay_button.h"

#include "engine/views/element.h"
#include "ui/components/buttons/basic_button.h"

namespace ui {

using namespace engine;

void OverlayButton::OnPointerClick(const PointerEvent&) {
    if (!Reacts() || !closeButtonToMimic) return;
    if (auto* close = closeButtonToMimic->GetInChildren<BasicButton>()) close->Click();
}

ELEMENT(OverlayButton, Button, closeButtonToMimic)

}  // namespace ui
