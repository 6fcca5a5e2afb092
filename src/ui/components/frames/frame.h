#pragma once

#include "engine/ui/optional_ref.h"
#include "engine/ui/widget.h"

namespace ui {

// What stands at the root of each frame in assets/views/frames. Transitions move these parts; pages have neither.
class Frame final : public engine::Widget {
public:
    engine::OptionalRef<engine::Node> shade;  // darkens what lies below
    engine::OptionalRef<engine::Node> panel;  // pops up
};

}  // namespace ui
