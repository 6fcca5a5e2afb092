/*
 * Gives views their place in the drawing order and a tick for each second. A screen's order is
 * spread from its canvas to the canvases within it, while a dependent canvas takes its own from
 * the one around it when enabled.
 */
#include "ui/framework/view.h"

#include "engine/core/frame_loop.h"
#include "engine/views/element.h"

namespace ui {

ELEMENT(View, Widget, transition)
ELEMENT(CanvasView, View, orderComponents)
ELEMENT(PreloadedView, View)
ELEMENT(CanvasDependentOrder, Widget, order)

namespace {

void SortAt(Canvas& canvas, int order) {
    canvas.SetOverrideSorting(true);
    canvas.SetSortingOrder(order);
}

}  // namespace

Canvas& CanvasView::Canvas() const {
    auto* canvas = Owner().Get<engine::Canvas>();
    return canvas ? *canvas : Owner().Add<engine::Canvas>();
}

void CanvasView::OverrideSortingOrder(int order) {
    SortAt(Canvas(), order);
    for (const auto& canvas : orderComponents) {
        // A view at 200 puts its canvases at 210, 220 and so on; an empty reference still uses up
        // its step.
        order += ViewSortingOrder::ComponentSortingOffset;
        if (canvas) SortAt(*canvas, order);
    }
}

void CanvasView::OnFixedStep() {
    if (Tick.Empty()) return;
    timer_ += FrameLoop::Current().FixedStep();
    // Thirty steps are a second, although their sum falls short of it by a rounding error.
    if (timer_ < 0.9999f) return;
    // Subtracts instead of setting to zero, so that the remainder counts towards the next second.
    timer_ -= 1;
    Tick.Raise();
}

void CanvasDependentOrder::OnEnabled() {
    auto* target = Owner().Get<Canvas>();
    // The search starts at the parent, or it could find the element's own canvas.
    const auto* base = Owner().Parent()->GetInParents<Canvas>();
    if (target && base) SortAt(*target, base->DrawnOrder() + order);
}

}  // namespace ui
