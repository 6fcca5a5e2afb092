#pragma once

#include <cstdint>
#include <string_view>

#include "engine/core/event.h"

namespace engine {

class Ui;

enum class Key : std::uint8_t {
    Back,
    Enter,
    Tab,
    Backspace,
    Delete,
    Left,
    Right,
    Home,
    End,
    SelectAll,
    Copy,
    Cut,
    Paste
};

// What components that are typed into derive from beside Component. They get what is typed while their node is
// selected.
class TypingHandler {
public:
    virtual ~TypingHandler() = default;
    virtual void OnSelected() {}
    virtual void OnDeselected() {}
    virtual void OnTyped(std::string_view) {}
    virtual void OnComposed(std::string_view) {}
    virtual void OnKey(Key, bool /*shift*/) {}
};

// How the player left the on-screen keyboard.
enum class KeyboardStatus : std::uint8_t { Visible, Done, Canceled, LostFocus };

// The device's keyboard, on the screen or a real one.
class Keyboard {
public:
    explicit Keyboard(Ui& ui) : ui_(ui) {}

    // From the window or a test.
    void Type(std::string_view text);
    // What the player is putting together: a word of several strokes or syllables, not yet typed. Each call replaces
    // the one before; with what has been typed, or an empty text, it is over.
    void Compose(std::string_view text);
    void Press(Key key, bool shift = false);

    // The back key of the device, or Escape, has been released.
    Event<>& BackPressed() { return backPressed_; }

    // A field asks for the on-screen keyboard, or has done with it.
    void Show(bool visible);
    bool IsVisible() const { return visible_; }
    Event<bool>& VisibilityChanged() { return visibilityChanged_; }

private:
    Ui& ui_;
    bool visible_ = false;
    Event<> backPressed_;
    Event<bool> visibilityChanged_;
};

}  // namespace engine
