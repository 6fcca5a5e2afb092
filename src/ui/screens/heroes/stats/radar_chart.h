#pragma once

#include <vector>

#include "engine/ui/graphic.h"

namespace ui {

// Turns the rectangle of its graphic into a polygon with one axis for each parameter, clockwise from the top. With an
// inner ratio it is a band.
class RadarChart final : public engine::MeshEffect {
public:
    float startAngleDegree = 0;
    float outerRatio = 1, innerRatio = 0;
    engine::Color outerColor{1, 1, 1, 1}, innerColor{0, 0, 0, 0};

    // From 0 at the middle to 1 at the rectangle's edge.
    void SetParameters(const std::vector<float>& parameters);
    void Modify(engine::Mesh& mesh) override;

private:
    std::vector<float> parameters_;
};

// The charts that together draw one set of values, on a web that shows the full range.
class HeroStatsChart final : public engine::Widget {
public:
    std::vector<engine::Ref<RadarChart>> valueCharts, webCharts;

    void SetValues(const std::vector<float>& values);
};

}  // namespace ui
