#pragma once

#include "ui/components/buttons/basic_button.h"

namespace ui {

// A button that is only an area: whatever stands in it is its look, and sinks deeper than a button's.
class NonDrawingButton final : public BasicButton {
public:
    void OnPointerDown(const engine::PointerEvent& event) override;
};

}  // namespace ui
