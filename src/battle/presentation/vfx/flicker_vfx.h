#pragma once

#include <optional>

#include "battle/presentation/vfx/vfx.h"
#include "engine/core/cancellation.h"
#include "engine/core/geometry.h"
#include "engine/core/task.h"

namespace engine {
class WorldGraphic;
}

namespace battle {

/// Lets a graphic change between its own colour and another one.
class FlickerVfx final : public Vfx {
public:
    float FlickerDuration = 0.2f;
    float FlickerSpeed = 0.04f;
    engine::Color FlickerColor{1, 20.0f / 255, 20.0f / 255, 1};

    /// The graphic that flickers; its present colour is the one it goes back to.
    void SetBoundRenderer(engine::WorldGraphic* renderer);

    void Play() override { Start({}); }
    void PlayTimeScaleIndependent(float timeScale) override { Start(timeScale); }
    void Stop() override;
    void SetRenderLayer(int32_t layer) override;
    void ApplyTransform(const TransformParams&) override {}

private:
    void Start(std::optional<float> independent);
    void Restore();
    engine::Task<> Flicker(std::optional<float> independent, engine::CancellationToken token);

    engine::Ref<engine::WorldGraphic> renderer_;
    std::optional<engine::Color> initialColor_;
    engine::CancellationSource running_;
};

}  // namespace battle
