/*
 * Passes SDL's events on to the engine's pointers, keyboard and platform signals. Poll empties the
 * queue through Handle, which turns the mouse and fingers alike into touches, and then waits
 * inside SDL for as long as the game is paused. Three flags link one event to the next: whether a
 * mouse press is under way, whether SDL will leave out the next one, and whether a pause has been
 * announced. Losing the focus or pausing cancels the touches under way.
 */
#include "engine/driver/window_input.h"

#include <SDL.h>

#include <optional>
#include <utility>

#include "engine/assets/assets.h"
#include "engine/driver/host.h"
#include "engine/render/renderer.h"
#include "engine/render/window.h"

namespace engine {

namespace {

// The mouse's touch id, given where a finger gives its own.
constexpr int Mouse = -1;

// With Ctrl held only the four editing keys count, so Ctrl with an arrow gives nothing. Plain
// letters give nothing either, since they arrive as text input, and Escape is dealt with on its
// release.
std::optional<Key> KeyOf(const SDL_Keysym& key) {
    if (key.mod & KMOD_CTRL) {
        switch (key.sym) {
            case SDLK_a:
                return Key::SelectAll;
            case SDLK_c:
                return Key::Copy;
            case SDLK_x:
                return Key::Cut;
            case SDLK_v:
                return Key::Paste;
            default:
                return std::nullopt;
        }
    }
    switch (key.sym) {
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            return Key::Enter;
        case SDLK_TAB:
            return Key::Tab;
        case SDLK_BACKSPACE:
            return Key::Backspace;
        case SDLK_DELETE:
            return Key::Delete;
        case SDLK_LEFT:
            return Key::Left;
        case SDLK_RIGHT:
            return Key::Right;
        case SDLK_HOME:
            return Key::Home;
        case SDLK_END:
            return Key::End;
        default:
            return std::nullopt;
    }
}

// Wherever the mouse is.
bool IsMouseDown() {
    // Asks the desktop, whereas SDL_GetMouseState tells what SDL has gathered from its events.
    // Handle compares the two to find a release that SDL has not heard of.
    return (SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK) != 0;
}

}  // namespace

WindowInput::WindowInput(Host& host, Window& window) : host_(host), window_(window) {
    // Composed texts come whole, however long they are.
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    // On desktops SDL 2 starts with text input on. Here it is to run only while the engine's
    // keyboard is visible.
    SDL_StopTextInput();
    // The click that brings the window forward also presses what it hits.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    // The callback uses this object, so the subscription is held in a member.
    keyboard_ = host.Ui().Keys().VisibilityChanged().Subscribe([this](bool visible) {
        if (visible) {
            ShowFieldToSystem();
            SDL_StartTextInput();
        } else {
            SDL_StopTextInput();
        }
    });
    MeasureScreen();
}

// The whole window counts as safe, and no keyboard covers a part of it. The size is read from the
// window, so after a resize UpdateSize has to come first.
void WindowInput::MeasureScreen() {
    const Vec2 size{static_cast<float>(window_.Width()), static_cast<float>(window_.Height())};
    host_.Ui().SetScreen({.size = size, .safeArea = {0, 0, size.x, size.y}, .keyboardHeight = 0});
}

Vec2 WindowInput::ToPixels(int x, int y) const {
    return window_.ToScreen({static_cast<float>(x), static_cast<float>(y)});
}

// The system puts the list of words to choose from beside it.
void WindowInput::ShowFieldToSystem() const {
    const Ui& ui = host_.Ui();
    // With nothing selected, the system keeps the rectangle it was last given.
    if (!ui.Selected()) return;
    const Rect place = RectTransform::Of(*ui.Selected()).WorldBounds();
    // Canvas units count upwards and window coordinates downwards. Starting from the upper left
    // corner and ending at the lower right one gives the rectangle a positive height.
    const Vec2 from = window_.FromScreen(ui.ToScreen({place.x, place.y + place.height}));
    const Vec2 to = window_.FromScreen(ui.ToScreen({place.x + place.width, place.y}));
    const SDL_Rect field{static_cast<int>(from.x), static_cast<int>(from.y), static_cast<int>(to.x - from.x),
                         static_cast<int>(to.y - from.y)};
    SDL_SetTextInputRect(&field);
}

// Waiting for events while paused keeps the caller from running frames. The wait ends when an
// event lifts the pause, when the host closes, or when SDL reports an error.
void WindowInput::Poll() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) Handle(event);
    // Checked once the queue is empty, because a button event in it may already have begun the
    // press and cleared the flag.
    if (missesPress_ && IsMouseDown()) {
        int x = 0, y = 0;
        SDL_GetMouseState(&x, &y);
        Press(x, y);
    }
    while (paused_ && host_.IsOpen() && SDL_WaitEvent(&event)) Handle(event);
    // Also when the window is closed from the task bar: the last frame is none of the background's.
    SetPaused(false);
}

// A window that is hidden or left hears of no release.
void WindowInput::LetGo() {
    // From here on the mouse's movements are dropped until Press sets this again.
    pressed_ = false;
    host_.Ui().Input().Cancel();
}

// Clearing missesPress_ makes sure that a missed press is begun once, whether Poll or the button's
// release notices it first.
void WindowInput::Press(int x, int y) {
    missesPress_ = false;
    pressed_ = true;
    host_.Ui().Input().Add({Mouse, TouchPhase::Began, ToPixels(x, y)});
}

void WindowInput::SetPaused(bool paused) {
    if (paused) LetGo();
    // Listeners hear of changes only. Poll relies on this, as it ends each call with
    // SetPaused(false), and so do events that report the same pause twice.
    if (std::exchange(paused_, paused) != paused) host_.Device().Platform().Paused.Raise(paused);
}

void WindowInput::Handle(const SDL_Event& event) {
    Pointers& pointers = host_.Ui().Input();
    Keyboard& keys = host_.Ui().Keys();
    Platform& platform = host_.Device().Platform();
    const auto mouse = [&](TouchPhase phase, int x, int y) { pointers.Add({Mouse, phase, ToPixels(x, y)}); };
    const auto finger = [&](TouchPhase phase) {
        // SDL gives a finger's place as a share of the window from 0 to 1, so 0.5 in a window 800
        // points wide is 400. Only then can it be converted like a mouse position.
        const Vec2 size = window_.SizeInPoints();
        const Vec2 place = window_.ToScreen({event.tfinger.x * size.x, event.tfinger.y * size.y});
        pointers.Add({static_cast<int>(event.tfinger.fingerId), phase, place});
    };
    switch (event.type) {
        case SDL_QUIT:
            host_.Quit();
            break;
        case SDL_APP_DIDENTERBACKGROUND:
            SetPaused(true);
            break;
        case SDL_APP_DIDENTERFOREGROUND:
            SetPaused(false);
            break;
        case SDL_APP_LOWMEMORY:
            // Listeners are told first, so that what they let go of can be released along with the
            // other unused assets.
            platform.LowMemory.Raise();
            Assets::Current().ReleaseUnused();
            break;
        case SDL_WINDOWEVENT:
            // Uncovered, restored, resized: the picture may be gone.
            Renderer::Current().Invalidate();
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
                // Must come before MeasureScreen, which reads the window's size.
                window_.UpdateSize();
                MeasureScreen();
            } else if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) {
                SetPaused(true);
            } else if (event.window.event == SDL_WINDOWEVENT_RESTORED ||
                       event.window.event == SDL_WINDOWEVENT_MAXIMIZED) {
                SetPaused(false);
            } else if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED ||
                       event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
                // When the focus returns, SDL may still take the left button for down although the
                // desktop says it is up. SDL sends no event for a button whose state does not
                // change, so the next press would go unheard. missesPress_ has Poll or the release
                // begin it instead.
                const bool focus = event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED;
                // Not every desktop tells that a window is back.
                focus ? SetPaused(false) : LetGo();
                // A button that was let go elsewhere still counts as down there.
                if (focus)
                    missesPress_ = (SDL_GetMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK) != 0 && !IsMouseDown();
                pointers.SetFocus(focus);
                platform.FocusChanged.Raise(focus);
            }
            break;
        case SDL_MOUSEBUTTONDOWN:
            // Fingers come as events of their own.
            if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button != SDL_BUTTON_LEFT) break;
            Press(event.button.x, event.button.y);
            break;
        case SDL_MOUSEMOTION:
            // The mouse acts as a finger, so moving it without a press under way tells the
            // pointers nothing.
            if (pressed_ && event.motion.which != SDL_TOUCH_MOUSEID)
                mouse(TouchPhase::Moved, event.motion.x, event.motion.y);
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button != SDL_BUTTON_LEFT) break;
            // A click that starts and ends between two polls is never found down by Poll. It
            // begins here and ends just below, at the same place.
            if (missesPress_) Press(event.button.x, event.button.y);  // a short one
            // After LetGo the touch is already cancelled, so a release that comes later has
            // nothing to end.
            if (!pressed_) break;
            pressed_ = false;
            mouse(TouchPhase::Ended, event.button.x, event.button.y);
            break;
        case SDL_MOUSEWHEEL: {
            int x = 0, y = 0;
            // The wheel acts where the mouse is, whether a button is down or not. The precise
            // amounts keep the fractions of a step that touchpads send.
            SDL_GetMouseState(&x, &y);
            pointers.AddWheel(ToPixels(x, y), {event.wheel.preciseX, event.wheel.preciseY});
            break;
        }
        case SDL_FINGERDOWN:
            finger(TouchPhase::Began);
            break;
        case SDL_FINGERMOTION:
            finger(TouchPhase::Moved);
            break;
        case SDL_FINGERUP:
            finger(TouchPhase::Ended);
            break;
        case SDL_TEXTINPUT:
            keys.Type(event.text.text);
            break;
        case SDL_TEXTEDITING:
            keys.Compose(event.edit.text);
            break;
        case SDL_TEXTEDITING_EXT:
            // SDL allocates this text and leaves it to the receiver to free, so it has to be
            // handed on before the next line.
            keys.Compose(event.editExt.text ? event.editExt.text : "");
            SDL_free(event.editExt.text);
            break;
        case SDL_KEYDOWN:
            // SDL repeats this event while a key is held, and repeats are not filtered out, so
            // holding Backspace or an arrow goes on working.
            if (const auto key = KeyOf(event.key.keysym)) keys.Press(*key, (event.key.keysym.mod & KMOD_SHIFT) != 0);
            break;
        case SDL_KEYUP:
            // Back counts when it is released.
            if (event.key.keysym.sym == SDLK_AC_BACK || event.key.keysym.sym == SDLK_ESCAPE) keys.Press(Key::Back);
            break;
        default:
            break;
    }
}

}  // namespace engine
