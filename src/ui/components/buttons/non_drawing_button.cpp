/*
 * Shrinks the content to 0.9 once the base class has taken the press; BasicButton's OnPointerUp
 * restores it.
 */
#include "ui/components/buttons/non_drawing_button.h"

#include "engine/views/element.h"

namespace ui {

using namespace engine;

void NonDrawingButton::OnPointerDown(const PointerEvent& event) {
    BasicButton::OnPointerDown(event);
    if (IsPressed() && visualRoot) visualRoot->SetScale({0.9f, 0.9f, 0.9f});
}

ELEMENT(NonDrawingButton, BasicButton)

}  // namespace ui
