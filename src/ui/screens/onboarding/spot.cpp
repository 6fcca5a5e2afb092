/*
 * Resolves a spot to a rectangle at the moment of asking. A lookup function goes before an
 * element, and an element that is gone, inactive or without a box gives none.
 */
#include "ui/screens/onboarding/spot.h"

#include <algorithm>

#include "engine/scene/node.h"

namespace ui {

std::optional<Rect> Spot::Bounds() const {
    if (bounds_) return bounds_();
    const RectTransform* box = element_ && element_->Active() ? RectTransform::Find(*element_) : nullptr;
    if (!box) return std::nullopt;
    return box->WorldBounds();
}

// Names an element without having one: the spot tests true, yet has no bounds.
Spot Spot::Missing() {
    Spot spot;
    spot.isElement_ = true;
    return spot;
}

Spot Spot::Around(Spot a, Spot b) {
    Spot both;
    // Keeps both spots and asks them on each call, so the rectangle follows them; if either has no
    // bounds, there is none.
    both.bounds_ = [a = std::move(a), b = std::move(b)]() -> std::optional<Rect> {
        const std::optional<Rect> one = a.Bounds(), other = b.Bounds();
        if (!one || !other) return std::nullopt;
        const float left = std::min(one->x, other->x), bottom = std::min(one->y, other->y);
        return Rect{left, bottom, std::max(one->Max().x, other->Max().x) - left,
                    std::max(one->Max().y, other->Max().y) - bottom};
    };
    return both;
}

}  // namespace ui
