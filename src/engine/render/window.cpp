#include "engine/render/window.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <stdexcept>
#include <string_view>
#include <utility>

#include "engine/render/renderer.h"

namespace engine {

namespace {

[[noreturn]] void Fail(const char* what) {
    throw std::runtime_error(std::string(what) + ": " + SDL_GetError());
}

bool IsOffscreen() {
    return std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
}

SDL_Window* Open(const char* title, int width, int height) {
    return SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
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

Window::Window(const std::string& title, int width, int height) {
    // The video system and the driver stay loaded: the next window opens faster, and drivers that are unloaded leave
    // memory behind.
    const bool first = !SDL_WasInit(SDL_INIT_VIDEO);
    if (first && SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("There is no display to open a window on");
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
    SDL_GL_GetDrawableSize(window_, &width_, &height_);
}

void Window::Present() {
    SDL_GL_SwapWindow(window_);
    Presented().Raise();
}

Event<>& Window::Presented() {
    static Event<> presented;
    return presented;
}

void Window::SetVerticalSync(bool on) {
    SDL_GL_SetSwapInterval(on ? 1 : 0);
}

}  // namespace engine
