/*
 * Moves a bar, its percentage text and a rolling ball together.
 */
#include "ui/screens/startup/loading_bar_view.h"

#include <fmt/format.h>

#include "engine/views/element.h"

namespace ui {

ELEMENT(LoadingBarView, Widget, slider, label, ball)

void LoadingBarView::SetPercentage(float percentage) {
    constexpr float DegreesAlongTheBar = -1080;
    slider->SetValue(percentage);
    const float shown = slider->Value();
    // The cast drops the fraction, so 0.999 still reads 99%.
    label->SetText(fmt::format("{}%", static_cast<int>(shown * 100)));
    ball->SetAnchors({shown, 0.5f}, {shown, 0.5f});
    // Halfway, the ball has turned -540 degrees.
    ball->Owner().SetEulerAngles({0, 0, shown * DegreesAlongTheBar});
}

}  // namespace ui
