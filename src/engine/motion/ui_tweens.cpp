/*
 * Each function hands Animate a getter and a setter for one canvas object and names that object as
 * the tween's owner. The getter runs when the delay is over, so the change begins from whatever
 * the object has then. The lambdas hold bare references, which relies on the tween ending with its
 * owner.
 */
#include "engine/motion/ui_tweens.h"

#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/picture.h"
#include "engine/ui/rect_transform.h"

namespace engine {

Tween FadeTo(CanvasGroup& group, float alpha, float seconds) {
    return Animate(
        group, [&group] { return group.Alpha(); }, [&group](float value) { group.SetAlpha(value); }, alpha, seconds);
}

Tween FadeTo(Graphic& graphic, float alpha, float seconds) {
    return Animate(
        graphic, [&graphic] { return graphic.GetColor().a; }, [&graphic](float value) { graphic.SetAlpha(value); },
        alpha, seconds);
}

Tween FillTo(Picture& picture, float amount, float seconds) {
    return Animate(
        picture, [&picture] { return picture.FillAmount(); }, [&picture](float value) { picture.SetFillAmount(value); },
        amount, seconds);
}

// Both components follow the same eased share, so the path is a straight line.
Tween MoveAnchoredTo(RectTransform& box, Vec2 position, float seconds) {
    return Animate(
        box, [&box] { return box.AnchoredPosition(); }, [&box](Vec2 value) { box.SetAnchoredPosition(value); },
        position, seconds);
}

Tween ResizeTo(RectTransform& box, Vec2 size, float seconds) {
    return Animate(
        box, [&box] { return box.Size(); }, [&box](Vec2 value) { box.SetSize(value); }, size, seconds);
}

}  // namespace engine
