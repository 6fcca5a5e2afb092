/*
 * Switches a panel between its two sizes, at once or with a tween, and flips the arrow
 * immediately.
 */
#include "ui/components/layout/collapsed_drawer.h"

#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"

namespace ui {

using namespace engine;

void CollapsedDrawer::Fold(bool open, bool instant) {
    isExpanded_ = open;
    // A running tween has to go first, or it would overwrite a size that is set instantly.
    currentAnimation_ = {};
    if (indicator) indicator->SetScale({1, open ? -1.0f : 1.0f, 1});
    const Vec2 size = open ? sizeExpanded : sizeCollapsed;
    if (instant)
        Box().SetSize(size);
    else
        currentAnimation_ = ResizeTo(Box(), size, open ? expandDuration : collapseDuration).Ease(Ease::OutSine);
}

ELEMENT(CollapsedDrawer, Widget, sizeCollapsed, sizeExpanded, collapseDuration, expandDuration, indicator)

}  // namespace ui
