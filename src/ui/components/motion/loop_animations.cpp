/*
 * Repeats one round of movement for ever: each subclass builds the round, and Play loops it and
 * owns it in loop_. Round runs once for each Play, so the start pose it sets and the values it
 * reads hold until the next Play.
 */
#include "ui/components/motion/loop_animations.h"

#include "engine/core/random.h"
#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"

namespace ui {

using namespace engine;

namespace {

Tween Turning(Node& node, float from, float to, float seconds) {
    return Animate<float>(node, from, to, seconds, [&node](float angle) { node.SetEulerAngles({0, 0, angle}); });
}

}  // namespace

void LoopAnimation::Play() {
    // The old loop goes first, as Round puts the node into its start pose.
    loop_ = {};
    loop_ = Round(target ? *target : Owner()).Loops(Forever).Unscaled();
}

Tween RotateAnimationLinear::Round(Node& node) {
    return Turning(node, 0, -360, duration).Ease(Ease::Linear);
}

Tween LoadingRotateAnimation::Round(Node& node) {
    // Swings past the full turn and back; -360 looks like 0, so the next round joins on.
    return Turning(node, 0, -360, duration).Ease(Ease::OutBack);
}

Tween RotateAnimation::Round(Node& node) {
    // The angles lie 30 degrees apart, 360 / 12, so with twelve equal rays the jump back is not
    // seen.
    return Turning(node, 7.5f, -22.5f, duration).Ease(Ease::Linear);
}

Tween PulseLoopAnimation::Round(Node& node) {
    node.SetScale(initialScale);
    return Sequence(node)
        .Append(ScaleTo(node, finalScale, duration).Ease(Ease::InSine))
        .Append(ScaleTo(node, initialScale, duration).Ease(Ease::OutSine));
}

Tween MoveLoopAnimation::Round(Node& node) {
    RectTransform& box = RectTransform::Of(node);
    // Kept from the first round on: a later Play would otherwise take a place in mid-movement for
    // the origin and drift. With doSetup the origin is zero.
    if (!origin_) origin_ = doSetup ? Vec2() : box.AnchoredPosition();
    box.SetAnchoredPosition(*origin_ + initialValue);
    return Sequence(node)
        .Append(MoveAnchoredTo(box, *origin_ + endValue, duration).Ease(easeIn))
        .Append(MoveAnchoredTo(box, *origin_ + initialValue, duration).Ease(easeOut));
}

Tween LightTween::Round(Node& node) {
    // Several gleams on one screen must not keep step.
    static Random pauses(1);
    RectTransform& light = RectTransform::Of(node);
    light.SetAnchoredPosition(startPos);
    // A play stopped at its end has left the width at 0.
    node.SetScale({1, 1, 1});
    // The pause is drawn once for each Play. With the default duration a round lasts 0.5 + 0.1 + 1
    // to 2 seconds.
    return Sequence(node)
        .Append(MoveAnchoredTo(light, finalPos, duration).Ease(Ease::OutSine))
        .Append(ScaleTo(node, Vec3(0, 1, 1), 0.1f).Ease(Ease::OutSine))
        .Interval(pauses.Range(1.0f, 2.0f));
}

ELEMENT(LoopAnimation, Widget, target, duration)
ELEMENT(RotateAnimationLinear, LoopAnimation)
ELEMENT(LoadingRotateAnimation, LoopAnimation)
ELEMENT(RotateAnimation, LoopAnimation)
ELEMENT(PulseLoopAnimation, LoopAnimation, initialScale, finalScale)
ELEMENT(MoveLoopAnimation, LoopAnimation, initialValue, endValue, easeIn, easeOut, doSetup)
ELEMENT(LightTween, LoopAnimation, startPos, finalPos)

}  // namespace ui
