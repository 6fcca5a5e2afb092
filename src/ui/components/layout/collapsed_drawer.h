#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/optional_ref.h"
#include "engine/ui/widget.h"

namespace ui {

// A panel that folds between two sizes.
class CollapsedDrawer final : public engine::Widget {
public:
    engine::Vec2 sizeCollapsed, sizeExpanded;
    float collapseDuration = 0.5f, expandDuration = 1;
    engine::OptionalRef<engine::Node> indicator;  // an arrow, upside down while it is open

    // As it was last asked to be.
    bool IsExpanded() const { return isExpanded_; }
    void Expand(bool instant) { Fold(true, instant); }
    void Collapse(bool instant) { Fold(false, instant); }

private:
    void Fold(bool open, bool instant);

    bool isExpanded_ = false;
    engine::OwnedTween currentAnimation_;
};

}  // namespace ui
