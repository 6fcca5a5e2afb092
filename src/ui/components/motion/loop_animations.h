#pragma once

#include <optional>

#include "engine/motion/tween.h"
#include "engine/ui/optional_ref.h"
#include "engine/ui/widget.h"

namespace ui {

// A decoration that moves for as long as it is on screen, whatever the game's speed. It moves its own node unless it is
// given a target: <Picture sprite="rays" with="RotateAnimationLinear" duration="24"/>
class LoopAnimation : public engine::Widget {
public:
    engine::OptionalRef<engine::Node> target;
    float duration;

    // From the beginning.
    void Play();

    void OnEnabled() override { Play(); }
    void OnDisabled() override { loop_ = {}; }

protected:
    explicit LoopAnimation(float seconds) : duration(seconds) {}
    virtual engine::Tween Round(engine::Node& node) = 0;

private:
    engine::OwnedTween loop_;
};

// Turns evenly, clockwise.
class RotateAnimationLinear final : public LoopAnimation {
public:
    RotateAnimationLinear() : LoopAnimation(5) {}

private:
    engine::Tween Round(engine::Node& node) override;
};

// Turns with a swing.
class LoadingRotateAnimation final : public LoopAnimation {
public:
    LoadingRotateAnimation() : LoopAnimation(2) {}

private:
    engine::Tween Round(engine::Node& node) override;
};

// Turns by one of twelve rays, which looks like going round for ever.
class RotateAnimation final : public LoopAnimation {
public:
    RotateAnimation() : LoopAnimation(1.8f) {}

private:
    engine::Tween Round(engine::Node& node) override;
};

// Breathes between two sizes; each way takes the duration.
class PulseLoopAnimation final : public LoopAnimation {
public:
    PulseLoopAnimation() : LoopAnimation(1.8f) {}

    engine::Vec3 initialScale{1, 1, 1}, finalScale{1, 1, 1};

private:
    engine::Tween Round(engine::Node& node) override;
};

// Goes to and fro between two places; each way takes the duration. Without doSetup they count from where it stands.
class MoveLoopAnimation final : public LoopAnimation {
public:
    MoveLoopAnimation() : LoopAnimation(1) {}

    engine::Vec2 initialValue, endValue;
    engine::Ease easeIn = engine::Ease::InSine, easeOut = engine::Ease::OutSine;
    bool doSetup = true;

private:
    engine::Tween Round(engine::Node& node) override;

    std::optional<engine::Vec2> origin_;
};

// A gleam that crosses its parent, shrinks away and comes again after a second or two.
class LightTween final : public LoopAnimation {
public:
    LightTween() : LoopAnimation(0.5f) {}

    engine::Vec2 startPos, finalPos;

private:
    engine::Tween Round(engine::Node& node) override;
};

}  // namespace ui
