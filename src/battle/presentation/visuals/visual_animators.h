#pragma once

#include <map>

#include "battle/presentation/visuals/visual_contracts.h"
#include "engine/motion/tween.h"
#include "engine/scene/ref.h"

namespace engine {
class Animator;
class FigurePlayer;
class WorldFigure;
}  // namespace engine

namespace battle {

/// For visuals that don't move.
class NullVisualAnimator final : public IVisualAnimator {
public:
    void SetBool(int32_t, bool) override {}
    void SetTrigger(int32_t) override {}
    void SetFloat(int32_t, float) override {}
    void BeginIndependentTimescale(float) override {}
    void EndIndependentTimescale() override {}
    void Reset() override {}
    int32_t CurrentStateHash() const override { return 0; }
};

/// For models with an animation controller.
class AnimatorVisualAnimator final : public IVisualAnimator {
public:
    /// The body vanishes at a death that the controller doesn't play; without one it stays.
    AnimatorVisualAnimator(engine::Animator& animator, engine::Node* body);

    void SetBool(int32_t id, bool value) override;
    void SetTrigger(int32_t id) override;
    void SetFloat(int32_t id, float value) override;
    void BeginIndependentTimescale(float timescale) override;
    void EndIndependentTimescale() override;
    void Reset() override {}
    int32_t CurrentStateHash() const override;

private:
    engine::Ref<engine::Animator> animator_;
    engine::Ref<engine::Node> body_;
};

/// Plays animations that were worked out beforehand: a name, a speed and a place to begin at.
class IBakedAnimationPlayer {
public:
    virtual ~IBakedAnimationPlayer() = default;
    virtual void Play(std::string_view animation, float speed, float offset) = 0;
    virtual void Stop() = 0;
    virtual void SetSpeed(float speed) = 0;
};

/// A figure's clips as baked animations.
class FigureAnimationPlayer final : public IBakedAnimationPlayer {
public:
    explicit FigureAnimationPlayer(engine::WorldFigure& figure);
    void Play(std::string_view animation, float speed, float offset) override;
    void Stop() override;
    void SetSpeed(float speed) override;

private:
    engine::Ref<engine::WorldFigure> figure_;
};

/// For models with baked animations: crowds.
class ShaderVisualAnimator final : public IVisualAnimator {
public:
    ShaderVisualAnimator(std::unique_ptr<IBakedAnimationPlayer> player, engine::Node* body);

    void SetBool(int32_t, bool) override {}
    void SetTrigger(int32_t id) override;
    /// Takes effect at the next trigger.
    void SetFloat(int32_t id, float value) override { floatVars_[id] = value; }
    void BeginIndependentTimescale(float) override {}
    void EndIndependentTimescale() override {}
    void Reset() override;
    int32_t CurrentStateHash() const override { return currentAnim_; }

private:
    std::unique_ptr<IBakedAnimationPlayer> player_;
    engine::Ref<engine::Node> body_;
    int32_t currentAnim_;
    /// Walkers are out of step.
    float walkOffset_;
    std::map<int32_t, float> floatVars_;
};

/// For models without any animation: fakes them by stretching and squeezing the body.
class TweenerVisualAnimator final : public IVisualAnimator {
public:
    explicit TweenerVisualAnimator(engine::Node& body);
    ~TweenerVisualAnimator() override { sequence_.Kill(); }

    void SetBool(int32_t, bool) override {}
    void SetTrigger(int32_t id) override;
    void SetFloat(int32_t, float) override {}
    void BeginIndependentTimescale(float) override {}
    void EndIndependentTimescale() override {}
    void Reset() override { sequence_.Kill(); }
    int32_t CurrentStateHash() const override { return currentAnim_; }

private:
    void Squash();

    engine::Ref<engine::Node> body_;
    engine::Tween sequence_;
    int32_t currentAnim_;
};

}  // namespace battle
