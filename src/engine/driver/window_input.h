#pragma once

#include "engine/core/event.h"
#include "engine/core/geometry.h"

union SDL_Event;

namespace engine {

class Host;
class Window;

// Hands the window's events to the interface and to the device.
class WindowInput {
public:
    WindowInput(Host& host, Window& window);
    // Reads what has come since the last frame.
    void Poll();

private:
    void Handle(const SDL_Event& event);
    void MeasureScreen();
    void ShowFieldToSystem() const;
    Vec2 ToPixels(float x, float y) const;

    Host& host_;
    Window& window_;
    bool pressed_ = false;
    Subscription keyboard_;
};

}  // namespace engine
