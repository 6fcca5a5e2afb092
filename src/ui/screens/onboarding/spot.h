#pragma once

#include <concepts>
#include <functional>
#include <optional>

#include "engine/scene/ref.h"
#include "engine/ui/widget.h"
#include "ui/framework/forward.h"

namespace ui {

// What the tutorial points at. It is looked up anew in each frame, so hand and hole stay on an element that moves.
class Spot {
public:
    Spot() = default;
    Spot(Node& node) : isElement_(true), element_(&node) {}
    Spot(Component& component) : Spot(component.Owner()) {}
    template <class T>
    Spot(T* element) : Spot(element ? Spot(*element) : Missing()) {}
    template <class T>
    Spot(const Ref<T>& element) : Spot(element.Get()) {}
    // For what is not there yet, or is recycled, as the rows of a list are: a lambda that gives any of the above.
    template <std::invocable F>
    Spot(F find) : bounds_([find] { return Spot(find()).Bounds(); }) {}
    // A fixed place, from the middle of the screen.
    Spot(Rect place) : bounds_([place] { return place; }) {}

    // The smallest rectangle that holds both.
    static Spot Around(Spot a, Spot b);

    // Whether anything was named at all.
    explicit operator bool() const { return isElement_ || bounds_; }
    // None while the element is gone or hidden.
    std::optional<Rect> Bounds() const;

private:
    static Spot Missing();

    // Not within bounds_, which would ask for memory for it: a lambda's spot is made anew in each frame.
    bool isElement_ = false;
    Ref<Node> element_;
    std::function<std::optional<Rect>()> bounds_;
};

}  // namespace ui
