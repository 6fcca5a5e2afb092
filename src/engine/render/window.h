#pragma once

#include <string>
#include <string_view>

#include "engine/core/event.h"
#include "engine/core/geometry.h"

struct SDL_Window;

namespace engine {

struct Image;

// Whether a graphics device of this name is a program that draws with the processor: there is no graphics card.
bool IsSoftwareRenderer(std::string_view deviceName);
// Pixels to the inch; 0 when nobody knows.
float ScreenDpi();
// The largest phone's screen, from 9:16 to 9:21, in the middle of a window; in whole pixels.
Rect PhoneScreenIn(Vec2 window);

// The game's window with its OpenGL ES 3 context. With SDL_VIDEODRIVER=offscreen it works without a display.
class Window {
public:
    // Throws std::runtime_error when there is no display or no graphics driver.
    Window(const std::string& title, int width, int height);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    // The screen that the game draws on. On a desktop it keeps a phone's shape, whatever the window's is. In pixels,
    // which may be more than the size that the desktop counts in.
    int Width() const { return static_cast<int>(screen_.width); }
    int Height() const { return static_cast<int>(screen_.height); }
    // The margins beside and below it.
    int Left() const { return static_cast<int>(screen_.x); }
    int Bottom() const { return static_cast<int>(screen_.y); }
    bool HasMargins() const { return Vec2{screen_.width, screen_.height} != pixels_; }
    // Between the desktop's points, from the window's top left, and the screen's pixels, from its bottom left.
    Vec2 ToScreen(Vec2 point) const;
    Vec2 FromScreen(Vec2 pixel) const;
    Vec2 SizeInPoints() const { return points_; }

    void Resize(int width, int height);
    // Takes the size over after the user or the device has changed it.
    void UpdateSize();

    // Shows what was drawn.
    void Present();
    // Raised when any window has done so.
    static Event<>& Presented();
    // For the title bar and the task bar.
    void SetIcon(Image icon);

    SDL_Window* Handle() const { return window_; }

private:
    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
    Vec2 points_, pixels_;  // the whole window
    Rect screen_;
};

}  // namespace engine
