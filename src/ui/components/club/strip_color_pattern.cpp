/*
 * Lays filled copies of the neighbouring picture over it, one for each colour. Each Setup first
 * destroys the stripes of the last one, so it can be called again, and no colours simply clear
 * them.
 */
#include "ui/components/club/strip_color_pattern.h"

#include "engine/views/element.h"

namespace ui {

void StripColorPattern::Setup(bool isHorizontal, const std::vector<Color>& colors) {
    for (const auto& stripe : stripes_) stripe->Destroy();
    stripes_.clear();
    const auto* shape = Owner().Get<Picture>();
    if (!shape || colors.size() > 3) return;
    // Copies of the picture, each shorter than the one below it.
    for (std::size_t index = colors.size(); index-- > 0;) {
        const bool isLast = index + 1 == colors.size();
        Node& node = Owner().AddChild("stripe");
        RectTransform::Of(node);
        auto& stripe = node.Add<Picture>();
        stripe.SetSprite(shape->GetSprite());
        stripe.SetColor(colors[index]);
        stripe.SetMode(PictureMode::Filled);
        stripe.SetFillMethod(isHorizontal ? FillMethod::Horizontal : FillMethod::Vertical);
        // The last colour is made first and fills everything. Three colours give fills of 1, 2/3
        // and 1/3, so each shows a third.
        stripe.SetFillAmount(isLast ? 1 : colors.size() == 2 ? midRange : index == 0 ? leftRange : rightRange);
        stripes_.emplace_back(&node);
    }
}

ELEMENT(StripColorPattern, Widget, leftRange, midRange, rightRange)

}  // namespace ui
