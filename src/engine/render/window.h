#pragma once

#include <string>
#include <string_view>

#include "engine/core/event.h"

struct SDL_Window;

namespace engine {

// Whether a graphics device of this name is a program that draws with the processor: there is no graphics card.
bool IsSoftwareRenderer(std::string_view deviceName);
// Pixels to the inch; 0 when nobody knows.
float ScreenDpi();

// The game's window with its OpenGL ES 3 context. With SDL_VIDEODRIVER=offscreen it works without a display.
class Window {
public:
    // Throws std::runtime_error when there is no display or no graphics driver.
    Window(const std::string& title, int width, int height);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    // In pixels, which may be more than the size that the desktop counts in.
    int Width() const { return width_; }
    int Height() const { return height_; }
    void Resize(int width, int height);
    // Takes the size over after the user or the device has changed it.
    void UpdateSize();

    // Shows what was drawn.
    void Present();
    // Raised when any window has done so.
    static Event<>& Presented();
    void SetVerticalSync(bool on);

    SDL_Window* Handle() const { return window_; }

private:
    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
    int width_ = 0, height_ = 0;
};

}  // namespace engine
