/*
 * Builds tweens that bring an element in or shrink it away; the Play functions wait for theirs
 * under the caller's token. Those that bring it in take its present position as the end, so it
 * must be in its resting place before the call.
 */
#include "ui/components/motion/animation_helper.h"

#include "engine/motion/node_tweens.h"
#include "engine/ui/ui.h"

namespace ui::AnimationHelper {

using namespace engine;

void SetRectTransformPivot(RectTransform& rect, Vec2 pivot) {
    const Vec2 min = rect.OffsetMin();
    rect.SetPivot(pivot);
    // A new pivot alone would shift the rectangle. Lower left x 10, width 100 and pivot 0.5 put
    // the anchored x at 60, which leaves the corner at 10.
    rect.SetAnchoredPosition(min + rect.SizeDelta() * pivot);
}

Task<> PlayHide(RectTransform& rect, float duration, CancellationToken token, Ease ease) {
    Node& node = rect.Owner();
    // Pivot and scale are copied here, before the pivot goes to the middle.
    const auto restore = [&rect, pivot = rect.Pivot(), scale = node.Scale()] {
        rect.Owner().SetScale(scale);
        SetRectTransformPivot(rect, pivot);
    };
    SetRectTransformPivot(rect, {0.5f, 0.5f});
    return ScaleTo(node, 0, duration).Ease(ease).OnComplete(restore).Wait(std::move(token));
}

Tween CreateFromLeftScreen(RectTransform& rect, float duration, bool autoPlay, bool autoKill) {
    Node& node = rect.Owner();
    const float end = node.Position().x;
    const float edge = node.Parent()->ToLocal({-Ui::Current().CanvasSize().x / 2, 0, 0}).x;
    // The right side touches the screen's edge: 200 wide with pivot 0.5 starts 100 left of it.
    const float start = edge - rect.Width() * (1 - rect.Pivot().x);
    const auto place = [&node](float x) { node.SetPosition({x, node.Position().y, node.Position().z}); };
    Tween slide = Animate<float>(node, start, end, duration, place);
    if (!autoKill) slide.Keep();
    // Placed now, so that it is not seen at its end before the first step.
    if (autoPlay)
        place(start);
    else
        slide.Paused();
    return slide;
}

Task<> PlayFromLeftScreen(RectTransform& rect, float duration, CancellationToken token) {
    return CreateFromLeftScreen(rect, duration, true, true).Wait(std::move(token));
}

Task<> PlayFromHeightDistance(RectTransform& rect, float distanceMultiplier, float duration, CancellationToken token) {
    Node& node = rect.Owner();
    const Vec3 end = node.Position();
    node.SetPosition(end + Vec3(0, rect.Height() * distanceMultiplier, 0));
    return MoveYTo(node, end.y, duration).Wait(std::move(token));
}

}  // namespace ui::AnimationHelper
