#pragma once

#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/scene/node.h"
#include "engine/ui/keyboard.h"

namespace engine {

class Host;

// What was asked for could not be done; the message says why and shows what is on the screen.
class DriverError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Plays the game in a player's place.
//
// Elements are named by their id, by a text that stands on them, or by a way to them: "buy", "Buy now",
// "shopPopup/buy". Of several the first counts; "cell[2]" is the third.
class Driver {
public:
    explicit Driver(Host& host) : host_(host) {}

    void Press(std::string_view element);
    void Hold(std::string_view element, double seconds);
    // Begins on the element and ends this far away, in canvas units; x to the right, y upwards.
    void Drag(std::string_view element, Vec2 way, double seconds = 0.25);
    // Moves the scroll views around an element so that it can be seen. A list makes its cells only when they are near:
    // jump there or drag.
    void ScrollTo(std::string_view element);
    // Into the field that was pressed last.
    void Type(std::string_view text);
    void Key(engine::Key key);
    void Back() { Key(engine::Key::Back); }

    // Lets time pass: frame by frame at first, then in steps of a second.
    void Advance(double seconds);
    void WaitFor(std::string_view element, double limit = 30);
    void WaitUntilGone(std::string_view element, double limit = 30);

    // What can be seen: active, not transparent, and on the screen.
    bool Sees(std::string_view element) const { return Look(element) != nullptr; }
    // Throws when it can't be seen.
    Node& Find(std::string_view element) const;
    // All that stands on an element.
    std::string TextOf(std::string_view element) const;
    void Expect(std::string_view element) const { Find(element); }
    void ExpectText(std::string_view element, std::string_view text) const;

    // The screen on top as text: one line for each element that has a name, a text or a state.
    std::string Dump() const;
    void Shot(const std::filesystem::path& file) const;

private:
    // Everything of that name or text, seen or not, and which of them is meant.
    std::vector<Node*> Matches(std::string_view element, std::size_t& index) const;
    Node* Look(std::string_view element) const;
    // Where a press on the element reaches it.
    Vec2 PlaceOf(std::string_view element) const;
    [[noreturn]] void Fail(const std::string& message) const;

    Host& host_;
};

}  // namespace engine
