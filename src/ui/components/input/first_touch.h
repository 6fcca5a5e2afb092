#pragma once

#include <optional>

#include "engine/ui/ui.h"

namespace ui {

using namespace engine;

// The first finger, or the mouse, whatever it is on; its position in the interface's space.
inline std::optional<Touch> FirstTouch() {
    const auto touches = Ui::Current().Input().Touches();
    if (touches.empty()) return std::nullopt;
    Touch touch = touches.front();
    touch.position = Ui::Current().FromScreen(touch.position);
    return touch;
}

}  // namespace ui
