#include "ui/screens/onboarding/spot.h"

#include <algorithm>

#include "engine/scene/node.h"

namespace ui {

Spot::Spot(Node& node)
    : bounds_([element = Ref<Node>(&node)]() -> std::optional<Rect> {
          const RectTransform* box = element && element->Active() ? RectTransform::Find(*element) : nullptr;
          if (!box) return std::nullopt;
          return box->WorldBounds();
      }) {}

Spot Spot::Missing() {
    Spot spot;
    spot.bounds_ = [] { return std::nullopt; };
    return spot;
}

Spot Spot::Around(Spot a, Spot b) {
    Spot both;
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
