#pragma once

#include <cstddef>
#include <optional>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/ui/ui.h"

namespace engine {

// What a player has before their eyes at one moment: not what is transparent, masked out, off the screen, or behind
// the ground of a page or the shade of a popup. It is good until the next frame.
class Sight {
public:
    // Something that reacts to a finger.
    struct Control {
        Node* node;
        Rect whole, seen;   // where it takes touches, and the part of that which masks and the screen leave
        std::size_t order;  // of its first graphic in Graphics()
    };

    explicit Sight(Ui& ui);

    const Rect& Screen() const { return screen_; }
    const Rect& SafeArea() const { return safeArea_; }
    // From the bottom up.
    std::span<const Ui::Shown> Graphics() const { return graphics_; }
    std::span<const Control> Controls() const { return controls_; }
    // From this graphic on, nothing keeps the touches of the whole screen.
    std::size_t TopLayer() const { return topLayer_; }
    bool FillsScreen(const Rect& area) const;

    // Whether anything of an element is seen.
    bool Sees(const Node& node) const { return seen_.contains(&node); }
    // Where a finger reaches an element or the control that it stands on.
    std::optional<Vec2> PlaceToPress(const Node& node) const;
    // What takes the touch in the middle of an element.
    Node* OnTopOf(const Node& node) const;
    // The controls that a finger reaches and that are not disabled.
    std::vector<Node*> Pressable() const;

private:
    void Note(const Ui::Shown& shown);

    Ui& ui_;
    Rect screen_, safeArea_;
    std::vector<Ui::Shown> graphics_;
    std::vector<Control> controls_;
    std::size_t topLayer_ = 0;
    // Each element of which something is seen, with the rectangle around that.
    std::unordered_map<const Node*, Rect> seen_;
};

// The nearest element, from this one outwards, that handles presses; null when there is none.
Node* ControlOf(const Node& node);
bool IsDisabled(const Node& control);
// Whether a rectangle lies within another, but for a tolerance.
bool Encloses(const Rect& outer, const Rect& inner, float tolerance);
Rect Around(const Rect& a, const Rect& b);

}  // namespace engine
