/*
 * Replaces the mesh of a graphic with a radar polygon. SetParameters stores the values and marks
 * the mesh; Modify then places an inner and an outer vertex on each axis and joins neighbouring
 * axes with up to two triangles. HeroStatsChart gives its web charts as many values as the value
 * charts, so that their axes match.
 */
#include "ui/screens/heroes/stats/radar_chart.h"

#include <cmath>
#include <numbers>

#include "engine/views/element.h"

namespace ui {

using namespace engine;

namespace {

Color32 TintOfRadar(Color32 a, Color tint) {
    const auto times = [](std::uint8_t channel, float share) {
        // Half of channel 200 is 200 * 128 / 255, cut to 100. The clamp keeps the result within a
        // byte, and a share of 1 leaves the channel as it was.
        return static_cast<std::uint8_t>(channel * std::lround(std::clamp(share, 0.0f, 1.0f) * 255) / 255);
    };
    a.r = times(a.r, tint.r);
    a.g = times(a.g, tint.g);
    a.b = times(a.b, tint.b);
    a.a = times(a.a, tint.a);
    return a;
}

}  // namespace

ELEMENT(RadarChart, Widget, startAngleDegree, outerRatio, innerRatio, outerColor, innerColor)
ELEMENT(HeroStatsChart, Widget, valueCharts, webCharts)

void RadarChart::SetParameters(const std::vector<float>& parameters) {
    parameters_ = parameters;
    MarkMesh();
}

void RadarChart::Modify(Mesh& mesh) {
    // Without parameters the graphic keeps its own mesh. Three vertices are the least, since 0 and
    // 2 are read as opposite corners.
    if (parameters_.empty() || mesh.vertices.size() < 3) return;
    // Copies, because the mesh is cleared before the new points are made from them.
    const Vertex first = mesh.vertices[0], opposite = mesh.vertices[2];
    const auto axes = static_cast<std::uint32_t>(parameters_.size());
    const auto point = [&](std::uint32_t axis, float ratio, Color tint) {
        // Four axes with a start angle of 0 lie at 90, 0, -90 and -180 degrees.
        const float degrees = 90 - startAngleDegree - 360 * static_cast<float>(axis) / static_cast<float>(axes);
        const float angle = degrees * std::numbers::pi_v<float> / 180, reach = parameters_[axis] * ratio;
        // Moves the range from -1..1 to 0..1 across the rectangle: a reach of 0.5 at 0 degrees
        // gives x 0.75 and y 0.5.
        const float x = (1 + std::cos(angle) * reach) / 2, y = (1 + std::sin(angle) * reach) / 2;
        Vertex vertex = first;
        vertex.position.x = Lerp(first.position.x, opposite.position.x, x);
        vertex.position.y = Lerp(first.position.y, opposite.position.y, y);
        vertex.uv0 = {Lerp(first.uv0.x, opposite.uv0.x, x), Lerp(first.uv0.y, opposite.uv0.y, y)};
        vertex.color = TintOfRadar(first.color, tint);
        return vertex;
    };

    mesh.Clear();
    for (std::uint32_t axis = 0; axis < axes; ++axis) {
        mesh.vertices.push_back(point(axis, innerRatio, innerColor));
        mesh.vertices.push_back(point(axis, outerRatio, outerColor));
        // The remainder closes the ring: of five axes, the last has its inner vertex at 8 and is
        // joined to vertex 0.
        const std::uint32_t inner = 2 * axis, nextInner = 2 * ((axis + 1) % axes);
        // A ratio of 0 puts two corners of one triangle into the middle, where it would have no
        // area, so that triangle is left out.
        if (outerRatio != 0) mesh.AddTriangle(inner, inner + 1, nextInner + 1);
        if (innerRatio != 0) mesh.AddTriangle(nextInner + 1, nextInner, inner);
    }
}

void HeroStatsChart::SetValues(const std::vector<float>& values) {
    for (const Ref<RadarChart>& chart : valueCharts) chart->SetParameters(values);
    for (const Ref<RadarChart>& chart : webCharts) chart->SetParameters(std::vector<float>(values.size(), 1));
}

}  // namespace ui
