#pragma once

#include <memory>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/scene/node.h"

namespace engine {

class Ui;

// What took touches on the screen at one moment, and where.
class ScreenMemory {
public:
    explicit ScreenMemory(Ui& ui);

    // Whether a press at this place was meant for the element that gets it now: it lay there then, and nothing that has
    // gone since was above it.
    bool WasOnTop(const Node& element, Vec2 place, const ScreenMemory& now, bool seesThrough) const;
    // The element shows something else now: nobody has seen that yet.
    void Forget(const Node& element);

private:
    struct Thing {
        Ref<Node> graphic;
        Ref<Node> element;  // which gets its presses, if any
        Rect area;
        bool hides;  // what lies below it
    };
    std::vector<Thing> things_;  // from the top down
};

}  // namespace engine
