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
    // Reads what has come since the last frame. While the game is in the background, which on a desktop is while its
    // window is minimised, this waits: no frames run.
    void Poll();

private:
    void Handle(const SDL_Event& event);
    void SetPaused(bool paused);
    void LetGo();
    void Press(int x, int y);
    void MeasureScreen();
    void ShowFieldToSystem() const;
    Vec2 ToPixels(int x, int y) const;

    Host& host_;
    Window& window_;
    bool pressed_ = false;
    bool missesPress_ = false;  // the system library takes the next one for the one that it has seen
    bool paused_ = false;
    Subscription keyboard_;
};

}  // namespace engine
