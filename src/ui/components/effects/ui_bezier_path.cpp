/*
 * Turns points into a smooth curve and draws it as a chain of quads. Path samples one cubic curve
 * between each two points, and BuildMesh gives each step its width.
 */
#include "ui/components/effects/ui_bezier_path.h"

#include <algorithm>
#include <cmath>

#include "engine/views/element.h"

namespace ui {

using namespace engine;

namespace {

float SpanOf(Vec2 way) {
    return std::hypot(way.x, way.y);
}

// The handle at a point, on the side of the next one.
Vec2 BezierHandle(Vec2 before, Vec2 point, Vec2 next, float curveness) {
    // The handle follows the line between both neighbours and is longer towards the farther one.
    // Distances of 1 behind and 3 ahead give 0.375 of that line.
    const float behind = SpanOf(point - before), both = behind + SpanOf(next - point);
    const float share = both > 0 ? behind / both : 0;
    return point + (next - before) * (0.5f * (1 - share) * curveness);
}

}  // namespace

void UIBezierPath::SetPoints(std::vector<Vec2> points) {
    points_ = std::move(points);
    MarkMesh();
}

std::vector<Vec2> UIBezierPath::Path() const {
    if (points_.size() < 2) return points_;
    std::vector<Vec2> path{points_.front()};
    for (std::size_t i = 0; i + 1 < points_.size(); ++i) {
        const Vec2 from = points_[i], to = points_[i + 1];
        // The first point stands in for its missing neighbour, and the last does so below.
        const Vec2 out = BezierHandle(points_[i > 0 ? i - 1 : 0], from, to, bezierCurveness);
        // Seen backwards, from the far end, so that both curves at a point share one direction.
        const Vec2 in = BezierHandle(points_[std::min(i + 2, points_.size() - 1)], to, from, bezierCurveness);
        // Starts at 1, as the curve's first point is already in the path. Three points with 10
        // segments give 21 corners.
        for (int step = 1; step <= bezierSegmentsPerCurve; ++step) {
            const float t = static_cast<float>(step) / static_cast<float>(bezierSegmentsPerCurve), u = 1 - t;
            path.push_back(from * (u * u * u) + out * (3 * u * u * t) + in * (3 * u * t * t) + to * (t * t * t));
        }
    }
    return path;
}

void UIBezierPath::BuildMesh(Mesh& mesh) {
    const std::vector<Vec2> path = Path();
    // Dashes are counted along the whole path, not anew for each curve.
    for (std::size_t i = 0; i + 1 < path.size(); i += dashed ? 2 : 1) {
        const Vec2 from = path[i], to = path[i + 1];
        const float length = SpanOf(to - from);
        // Points that coincide have no direction and would divide by zero.
        if (length <= 1e-5f) continue;
        // Each quad reaches half the width past both ends, so neighbours overlap at bends. Dashes
        // grow by it too: 12 longer at width 12.
        const Vec2 ahead = (to - from) * (lineWidth / 2 / length), aside{-ahead.y, ahead.x};
        const Vec2 places[] = {from - ahead + aside, from - ahead - aside, to + ahead - aside, to + ahead + aside};
        Vertex corners[4];
        for (int corner = 0; corner < 4; ++corner) {
            corners[corner].position = Vec3(places[corner]);
            corners[corner].color = Color32(GetColor());
        }
        mesh.AddQuad(corners);
    }
}

ELEMENT(UIBezierPath, Graphic, SetPoints, lineWidth, dashed, bezierCurveness, bezierSegmentsPerCurve)

}  // namespace ui
