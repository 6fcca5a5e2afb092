#pragma once

#include <optional>

#include "battle/presentation/vfx/vfx.h"
#include "engine/motion/tween.h"

namespace engine {
class WorldSprite;
}

namespace battle {

/// Moves a node from one place to another, and back again if asked to.
class MovementVfx final : public Vfx {
public:
    enum class TransformParamsDuration : int32_t { None, Duration, Delay };

    engine::Ref<engine::Node> Target;
    engine::Vec3 InitialPos, FinalPos;
    engine::Ease Ease = engine::Ease::Linear;
    float Duration = 1;
    /// Grows as it rises.
    bool ScaleOnHeight = false;
    bool DoBackwards = false;
    bool HideOnFinish = false;
    /// Which of the effect's parameters is its duration.
    TransformParamsDuration OverrideDuration = TransformParamsDuration::None;

    ~MovementVfx() override { sequence_.Kill(); }
    void Play() override;
    void PlayTimeScaleIndependent(float timeScale) override;
    void Stop() override;
    void SetRenderLayer(int32_t layer) override;
    void ApplyTransform(const TransformParams& parameters) override;

private:
    void Start();

    engine::Tween sequence_;
    std::optional<float> keptDuration_;
};

/// Lets a node pop up and shrink away again.
class ObjectVfx : public Vfx {
public:
    engine::Ref<engine::Node> Target;
    engine::Vec3 InitialScale;
    float Duration = 0.5f;

    ~ObjectVfx() override { change_.Kill(); }
    void Play() override { Start(); }
    void PlayTimeScaleIndependent(float timeScale) override;
    void Stop() override;
    void SetRenderLayer(int32_t layer) override;

protected:
    virtual void Start();

private:
    engine::Tween change_;
};

/// The same with a picture that is a random tile of its sheet.
class SpriteVfx final : public ObjectVfx {
public:
    engine::Ref<engine::WorldSprite> Renderer;
    int32_t Columns = 1, Rows = 1;

protected:
    void Start() override;
};

}  // namespace battle
