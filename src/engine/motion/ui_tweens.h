#pragma once

#include "engine/core/geometry.h"
#include "engine/motion/tween.h"

namespace engine {

class CanvasGroup;
class Graphic;
class Picture;
class RectTransform;

// Tweens of what is seen on canvases.

Tween FadeTo(CanvasGroup& group, float alpha, float seconds);
Tween FadeTo(Graphic& graphic, float alpha, float seconds);
Tween FillTo(Picture& picture, float amount, float seconds);
// By the place among the anchors, which stays right when the screen changes its size meanwhile.
Tween MoveAnchoredTo(RectTransform& box, Vec2 position, float seconds);
Tween ResizeTo(RectTransform& box, Vec2 size, float seconds);

}  // namespace engine
