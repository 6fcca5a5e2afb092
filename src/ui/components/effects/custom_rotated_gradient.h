#pragma once

#include <vector>

#include "engine/ui/graphic.h"
#include "foundation/util/gradient.h"

namespace ui {

// Colours the graphic on its node along a direction. Two colours tint it, and 0 degrees is upwards; more colours
// replace its own, and 0 degrees is to the right. <Picture with="CustomRotatedGradient" colors="fire, gold"
// angle="90"/>
class CustomRotatedGradient final : public engine::MeshEffect {
public:
    void SetGradient(foundation::Gradient gradient);
    // At even distances.
    void SetColors(const std::vector<engine::Color>& colors);
    float Angle() const { return angle_; }
    void SetAngle(float degrees);

    void Modify(engine::Mesh& mesh) override;

private:
    void Tint(engine::Mesh& mesh, engine::Vec2 direction) const;
    // Corners blend evenly, so each pair of neighbouring colours needs a band of its own.
    void CutIntoBands(engine::Mesh& mesh, engine::Vec2 direction);

    foundation::Gradient gradient_{{{{0, 0, 0, 1}, 0}, {{1, 1, 1, 1}, 1}}, {{{1, 1, 1, 1}, 0}}};
    float angle_ = 0;
    std::vector<engine::Vertex> originalVertices_, shape_, clipped_;
};

}  // namespace ui
