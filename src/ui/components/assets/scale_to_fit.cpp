/*
 * Scales the owner's first child evenly to the largest size that stays within the box, on enabling
 * and on resizing.
 */
#include "ui/components/assets/scale_to_fit.h"

#include <algorithm>

#include "engine/views/element.h"

namespace ui {

void ScaleToFit::OnResized() {
    if (Owner().ChildCount() == 0) return;
    Node& drawing = Owner().Child(0);
    const Vec2 drawn = RectTransform::Of(drawing).Size();
    if (drawn.x <= 0 || drawn.y <= 0) return;
    // The smaller ratio wins: a 200x200 drawing in a 300x100 box gets 0.5.
    const float scale = std::max(std::min(Box().Width() / drawn.x, Box().Height() / drawn.y), 0.0f);
    drawing.SetScale({scale, scale, 1});
}

ELEMENT(ScaleToFit, Widget)

}  // namespace ui
