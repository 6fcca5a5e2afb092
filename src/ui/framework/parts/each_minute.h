#pragma once

#include <memory>

#include "engine/core/frame_loop.h"
#include "ui/framework/controller.h"
#include "ui/framework/view.h"

namespace ui {

// For rows that tell how long ago something was.
inline void EachMinute(Controller& screen, CanvasView& view, std::function<void()> refresh) {
    const auto now = [] { return FrameLoop::Current().UtcSeconds() / 60; };
    screen.Listen(view.Tick, [now, refresh = std::move(refresh), last = std::make_shared<std::int64_t>(now())] {
        if (std::exchange(*last, now()) != now()) refresh();
    });
}

}  // namespace ui
