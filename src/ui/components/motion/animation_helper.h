#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/rect_transform.h"

namespace ui {

// Ways for an element to come and go. Cancelling the token stops it where it is.
namespace AnimationHelper {

// Shrinks it into its middle. At the end it looks as before: the caller hides it.
engine::Task<> PlayHide(engine::RectTransform& rect, float duration, engine::CancellationToken token = {},
                        engine::Ease ease = engine::Ease::Linear);
// Slides it from beyond the screen's left edge to where it is.
engine::Task<> PlayFromLeftScreen(engine::RectTransform& rect, float duration, engine::CancellationToken token = {});
engine::Tween CreateFromLeftScreen(engine::RectTransform& rect, float duration, bool autoPlay, bool autoKill);
// Drops it to where it is, from so many times its height.
engine::Task<> PlayFromHeightDistance(engine::RectTransform& rect, float distanceMultiplier, float duration,
                                      engine::CancellationToken token = {});
// Without moving it.
void SetRectTransformPivot(engine::RectTransform& rect, engine::Vec2 pivot);

}  // namespace AnimationHelper

}  // namespace ui
