#pragma once

#include <optional>

#include "engine/ui/optional_ref.h"
#include "engine/ui/widget.h"

namespace ui {

// What stands at the root of each frame in assets/views/frames. Transitions move these parts; pages have neither.
class Frame final : public engine::Widget {
public:
    engine::OptionalRef<engine::Node> shade;  // darkens what lies below
    engine::OptionalRef<engine::Node> panel;  // pops up

    // For two popups that are to be seen at once: the panel slides up as far as the other would cover it.
    void MakeRoomFor(const Frame& lower);
    void TakeRoomBack();

private:
    std::optional<float> restY_;
};

}  // namespace ui
