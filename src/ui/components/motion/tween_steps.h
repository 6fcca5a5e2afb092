#pragma once

#include <functional>
#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/optional_ref.h"
#include "engine/ui/widget.h"

namespace ui {

// One movement, written in a view file. It moves its own node unless it is given a target.
//
//     <Node with="CollectionTween" playOnAwake="true">
//       <Picture id="steps" with="LocalScaleTween" scale="0" endValue="1" duration="0.3" ease="out-back" …/>
//     </Node>
class TweenType : public engine::Component {
public:
    engine::OptionalRef<engine::Node> tweenTarget;
    // As many numbers count as the property has.
    engine::Vec3 setupValue, endValue;
    float duration = 0;
    engine::Ease ease = engine::Ease::OutQuad;
    bool doSetup = true;      // otherwise it begins wherever the target is
    float InsertionTime = 0;  // within a DynamicTween

    // Puts the target into its start state.
    void Setup();
    engine::Tween Tween() { return Towards(Target(), endValue, duration).Ease(ease); }

private:
    engine::Node& Target() const { return tweenTarget ? *tweenTarget : Owner(); }
    virtual engine::Tween Towards(engine::Node& node, engine::Vec3 value, float seconds) = 0;
};

// Starts all its steps together, from where their targets are.
class CollectionTween final : public engine::Widget {
public:
    std::vector<engine::Ref<TweenType>> steps;
    bool playOnAwake = false;

    void Play();
    void OnCreated() override;
};

// Plays its steps from their start states, each at its own time.
class DynamicTween final : public engine::Widget {
public:
    std::vector<engine::Ref<TweenType>> steps;
    bool playOnAwake = false;

    // Gives its length in seconds. A play that is replaced by another never calls back.
    float Play(std::function<void()> onComplete = {});
    void OnCreated() override;

private:
    engine::OwnedTween sequence_;
};

}  // namespace ui
