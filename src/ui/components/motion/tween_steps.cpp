/*
 * Turns steps from view files into tweens. A subclass of TweenType supplies only Towards, which
 * the base uses both to set the start state and to move to the end value. CollectionTween starts
 * its steps and lets go of them; DynamicTween joins them into one sequence that it owns and can
 * replace.
 */
#include "ui/components/motion/tween_steps.h"

#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/ui/canvas.h"
#include "engine/views/element.h"

namespace ui {

using namespace engine;

void TweenType::Setup() {
    // A tween without length, completed on the spot, writes the value by the same way that
    // animates it, so subclasses need no setter.
    if (doSetup) Towards(Target(), setupValue, 0).Complete();
}

class AlphaTween final : public TweenType {
    engine::Tween Towards(Node& node, Vec3 value, float seconds) override {
        // Only x counts as the alpha. A node without a group gets one.
        auto* group = node.Get<CanvasGroup>();
        return FadeTo(group ? *group : node.Add<CanvasGroup>(), value.x, seconds);
    }
};

class LocalMoveTween final : public TweenType {
    engine::Tween Towards(Node& node, Vec3 value, float seconds) override { return MoveTo(node, value, seconds); }
};

class LocalMoveTweenUI final : public TweenType {
    engine::Tween Towards(Node& node, Vec3 value, float seconds) override {
        return MoveAnchoredTo(RectTransform::Of(node), value.Xy(), seconds);
    }
};

class LocalRotateTween final : public TweenType {
    engine::Tween Towards(Node& node, Vec3 value, float seconds) override { return RotateTo(node, value, seconds); }
};

class LocalScaleTween final : public TweenType {
    engine::Tween Towards(Node& node, Vec3 value, float seconds) override { return ScaleTo(node, value, seconds); }
};

void CollectionTween::Play() {
    // Setup is not called here, so setupValue, doSetup and InsertionTime have no effect.
    for (const auto& step : steps) step->Tween();
}

void CollectionTween::OnCreated() {
    if (playOnAwake) Play();
}

float DynamicTween::Play(std::function<void()> onComplete) {
    // Dropped before the setups below, or the former play would go on writing to the same targets.
    sequence_ = {};
    Sequence sequence(*this);
    for (const auto& step : steps) {
        step->Setup();
        // Steps may overlap: 0.3 s long at 0 and 0.5 s long at 0.2 make 0.7 s in all.
        sequence.Insert(step->InsertionTime, step->Tween());
    }
    if (onComplete) sequence.OnComplete(std::move(onComplete));
    sequence_ = sequence;
    return sequence.TotalDuration();
}

void DynamicTween::OnCreated() {
    if (playOnAwake) Play();
}

ELEMENT(TweenType, Component, tweenTarget, setupValue, endValue, duration, ease, doSetup, InsertionTime)
ELEMENT(AlphaTween, TweenType)
ELEMENT(LocalMoveTween, TweenType)
ELEMENT(LocalMoveTweenUI, TweenType)
ELEMENT(LocalRotateTween, TweenType)
ELEMENT(LocalScaleTween, TweenType)
ELEMENT(CollectionTween, Widget, steps, playOnAwake)
ELEMENT(DynamicTween, Widget, steps, playOnAwake)

}  // namespace ui
