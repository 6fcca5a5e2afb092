#include "engine/render/window.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <stdexcept>
#include <string_view>
#include <utility>

#include "engine/render/image.h"
#include "engine/render/renderer.h"

namespace engine {

namespace {

// Below this nothing can be read.
constexpr int LeastWidth = 225, LeastHeight = 400;

[[noreturn]] void Fail(const char* what) {
    throw std::runtime_error(std::string(what) + ": " + SDL_GetError());
}

bool IsOffscreen() {
    return std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
}

// Without a display the video system begins all the same, unseen. That is for those who ask for it.
void OpenVideo() {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 && (!IsOffscreen() || SDL_GetHint(SDL_HINT_VIDEODRIVER))) return;
    throw std::runtime_error("There is no display to open a window on");
}

// In the middle of what the desktop's panels leave. The title bar comes on top of the height, so most of what is left
// over stays below.
SDL_Window* Open(const char* title, int width, int height) {
    SDL_Rect room{};
    SDL_GetDisplayUsableBounds(0, &room);
    const int x = room.x + std::max(0, (room.w - width) / 2), y = room.y + std::max(0, (room.h - height) / 4);
    return SDL_CreateWindow(title, x, y, width, height,
                            SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
}

}  // namespace

bool IsSoftwareRenderer(std::string_view deviceName) {
    static constexpr std::array<std::string_view, 4> Marks{"llvmpipe", "softpipe", "SwiftShader", "Software"};
    return std::ranges::any_of(Marks, [&](std::string_view mark) { return deviceName.find(mark) != deviceName.npos; });
}

float ScreenDpi() {
    float dpi = 0;
    return SDL_WasInit(SDL_INIT_VIDEO) && SDL_GetDisplayDPI(0, &dpi, nullptr, nullptr) == 0 ? dpi : 0;
}

Rect PhoneScreenIn(Vec2 window) {
    const float width = std::min(window.x, std::ceil(window.y * 9 / 16));
    const float height = std::min(window.y, std::ceil(window.x * 21 / 9));
    return {std::floor((window.x - width) / 2), std::floor((window.y - height) / 2), width, height};
}

Window::Window(const std::string& title, int width, int height) {
    // The video system and the driver stay loaded: the next window opens faster, and drivers that are unloaded leave
    // memory behind.
    const bool first = !SDL_WasInit(SDL_INIT_VIDEO);
    // What docks and task switchers call the game; otherwise the name of its file.
    if (first) SDL_setenv("SDL_VIDEO_X11_WMCLASS", title.c_str(), 0);
    if (first) OpenVideo();
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    if (first) SDL_GL_LoadLibrary(nullptr);
    // Four samples a pixel make the edges of masks and turned pictures smooth. Without a graphics card they cost too
    // much.
    for (const int samples : {IsOffscreen() ? 0 : 4, 0}) {
        SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0 ? 1 : 0);
        SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
        window_ = Open(title.c_str(), width, height);
        if (window_) context_ = SDL_GL_CreateContext(window_);
        if (context_ && samples > 0 && IsSoftwareRenderer(Renderer::DeviceName()))
            SDL_GL_DeleteContext(std::exchange(context_, nullptr));
        if (context_) break;
        if (window_) SDL_DestroyWindow(window_);
        window_ = nullptr;
    }
    if (!context_) Fail("There is no driver for OpenGL ES 3");
    if (!IsOffscreen()) SDL_SetWindowMinimumSize(window_, LeastWidth, LeastHeight);
    UpdateSize();
}

Window::~Window() {
    SDL_GL_DeleteContext(context_);
    SDL_DestroyWindow(window_);
}

void Window::Resize(int width, int height) {
    if (IsOffscreen()) {
        // There, a window draws on as many pixels as it was opened with.
        SDL_Window* const resized = Open(SDL_GetWindowTitle(window_), width, height);
        if (!resized || SDL_GL_MakeCurrent(resized, context_) != 0) Fail("The window can't change its size");
        SDL_DestroyWindow(std::exchange(window_, resized));
    } else {
        SDL_SetWindowSize(window_, width, height);
    }
    UpdateSize();
}

void Window::UpdateSize() {
    const auto measure = [this](auto ask) {
        int width = 1, height = 1;
        ask(window_, &width, &height);
        return Vec2{static_cast<float>(width), static_cast<float>(height)};
    };
    points_ = measure(SDL_GetWindowSize);
    pixels_ = measure(SDL_GL_GetDrawableSize);
    screen_ = IsOffscreen() ? Rect{0, 0, pixels_.x, pixels_.y} : PhoneScreenIn(pixels_);
}

Vec2 Window::ToScreen(Vec2 point) const {
    const Vec2 pixel = point * (pixels_.x / points_.x);
    return {pixel.x - screen_.x, pixels_.y - pixel.y - screen_.y};
}

Vec2 Window::FromScreen(Vec2 pixel) const {
    return Vec2{pixel.x + screen_.x, pixels_.y - pixel.y - screen_.y} * (points_.x / pixels_.x);
}

void Window::SetIcon(Image icon) {
    SDL_Surface* const surface = SDL_CreateRGBSurfaceWithFormatFrom(icon.pixels.data(), icon.width, icon.height, 32,
                                                                    icon.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(window_, surface);
    SDL_FreeSurface(surface);
}

void Window::Present() {
    SDL_GL_SwapWindow(window_);
    Presented().Raise();
}

Event<>& Window::Presented() {
    static Event<> presented;
    return presented;
}

}  // namespace engine
