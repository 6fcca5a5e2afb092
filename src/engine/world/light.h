#pragma once

#include "engine/core/geometry.h"
#include "engine/scene/component.h"

namespace engine {

// A lamp of the game's world: it colours and darkens the figures and sprites there, all alike. Effects and texts shine
// by themselves.
class Light final : public Component {
public:
    const Color& GetColor() const { return color_; }
    void SetColor(Color color) { color_ = color; }
    float Intensity() const { return intensity_; }
    void SetIntensity(float intensity) { intensity_ = intensity; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    Color color_;
    float intensity_ = 1;
};

}  // namespace engine
