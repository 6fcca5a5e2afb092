#pragma once

#include <string_view>

#include "engine/ui/layout_group.h"
#include "engine/ui/rect_transform.h"

namespace engine {

// The attributes that say where an element stands. They work together whatever their order is, so they are gathered
// first and applied at the end.
//
//     (none)                        fills the parent
//     margin="20"                   fills it but for a distance: "all", "sides ends" or "left top right bottom"
//     anchor="bottom-right"         stands in one of nine places; pos="-20 20" moves it from there
//     size="300 80" width height    a number, fill, or left out: as large as the content
class BoxAttributes {
public:
    // False for other names. Throws ValueError.
    bool Take(std::string_view name, std::string_view value);
    void Apply(Node& node);

private:
    // Along one axis: below 0 is what fills, not-a-number what is not said.
    Vec2 size_{Unset, Unset};
    Vec2 position_{Unset, Unset}, pivot_{Unset, Unset};
    Anchor anchor_ = Anchor::Center;
    bool anchored_ = false;
    Padding margin_;
    bool hasMargin_ = false;

    static constexpr float Unset = __builtin_nanf("");
    static constexpr float Fill = -1;
    static float ParseLength(std::string_view text);
};

}  // namespace engine
