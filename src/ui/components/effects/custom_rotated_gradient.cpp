/*
 * Colours a mesh along an angle in one of two ways, chosen in Modify by the number of colour keys.
 * Up to two keys multiply the corners' own colours; more cut the mesh into bands, one between each
 * pair of keys, and replace the colours. The setters only store values and mark the mesh, so the
 * work is done when it is next modified.
 */
#include "ui/components/effects/custom_rotated_gradient.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/views/element.h"

namespace ui {

using namespace engine;

namespace {

// The part of a polygon where `height` is not below zero.
template <class Height>
void KeepAbove(const std::vector<Vertex>& polygon, std::vector<Vertex>& kept, Height height) {
    // The target is emptied first, so it must not be the polygon that is read.
    kept.clear();
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        const Vertex &a = polygon[i], &b = polygon[(i + 1) % polygon.size()];
        const float atA = height(a), atB = height(b);
        if (atA >= 0) kept.push_back(a);
        if ((atA >= 0) == (atB >= 0)) continue;
        // Only edges that change sides come here, so the divisor can't be zero. Heights of 1 and
        // -3 put the crossing at 0.25.
        const float share = atA / (atA - atB);
        // Starts as a copy of a, which keeps the fields that aren't blended below.
        Vertex& crossing = kept.emplace_back(a);
        crossing.position = Lerp(a.position, b.position, share);
        crossing.uv0.x = Lerp(a.uv0.x, b.uv0.x, share);
        crossing.uv0.y = Lerp(a.uv0.y, b.uv0.y, share);
    }
}

}  // namespace

void CustomRotatedGradient::SetGradient(foundation::Gradient gradient) {
    gradient_ = std::move(gradient);
    MarkMesh();
}

void CustomRotatedGradient::SetColors(const std::vector<Color>& colors) {
    std::vector<foundation::Gradient::Key> keys;
    // At least 1, so that a single colour doesn't divide by zero. Three colours get the times 0,
    // 0.5 and 1.
    const auto last = static_cast<float>(std::max<std::size_t>(colors.size(), 2) - 1);
    for (const Color& color : colors) keys.push_back({color, static_cast<float>(keys.size()) / last});
    // The same keys serve for colour and for alpha.
    SetGradient({keys, keys});
}

void CustomRotatedGradient::SetAngle(float degrees) {
    angle_ = degrees;
    MarkMesh();
}

void CustomRotatedGradient::Modify(Mesh& mesh) {
    if (mesh.Empty()) return;
    const float radians = angle_ * std::numbers::pi_v<float> / 180;
    if (gradient_.ColorKeys.size() < 3)
        Tint(mesh, {std::sin(radians), std::cos(radians)});
    else
        CutIntoBands(mesh, {std::cos(radians), std::sin(radians)});
}

void CustomRotatedGradient::Tint(Mesh& mesh, Vec2 direction) const {
    const Rect area = Box().Area();
    if (area.width <= 0 || area.height <= 0) return;
    for (Vertex& vertex : mesh.vertices) {
        const Vec2 offset = vertex.position.Xy() - area.Center();
        // The centre is at 0.5, and straight up the top edge is at 1. At 45 degrees a corner comes
        // to about 1.21, past the last key.
        const float time = direction.x * offset.x / area.width + direction.y * offset.y / area.height + 0.5f;
        vertex.color = Color32(Color(vertex.color) * gradient_.Evaluate(time));
    }
}

void CustomRotatedGradient::CutIntoBands(Mesh& mesh, Vec2 direction) {
    const auto along = [direction](const Vertex& vertex) { return Dot(direction, vertex.position.Xy()); };
    const auto [first, last] = std::ranges::minmax(mesh.vertices, {}, along);
    const float start = along(first), length = along(last) - start;
    // All corners lie on one line across the direction, so there is nothing to spread colours
    // over.
    if (length <= 0) return;
    const auto timeOf = [&](const Vertex& vertex) { return (along(vertex) - start) / length; };

    // A single quad is cut as a whole.
    const std::size_t corners = mesh.vertices.size() == 4 ? 4 : 3;
    if (corners == 4)
        originalVertices_ = mesh.vertices;
    else
        mesh.ToTriangles(originalVertices_);
    // The shapes were copied out above, as the mesh is now filled again from nothing.
    mesh.Clear();
    const auto& keys = gradient_.ColorKeys;
    for (std::size_t band = 0; band + 1 < keys.size(); ++band) {
        for (std::size_t at = 0; at < originalVertices_.size(); at += corners) {
            shape_.assign(originalVertices_.data() + at, originalVertices_.data() + at + corners);
            // Cuts off what lies before the band, then what lies after it; the two buffers swap
            // roles. Parts before the first key or after the last are in no band and vanish, so
            // keys should span 0 to 1.
            KeepAbove(shape_, clipped_, [&](const Vertex& vertex) { return timeOf(vertex) - keys[band].Time; });
            KeepAbove(clipped_, shape_, [&](const Vertex& vertex) { return keys[band + 1].Time - timeOf(vertex); });
            const auto base = static_cast<std::uint32_t>(mesh.vertices.size());
            for (Vertex& vertex : shape_) {
                vertex.color = Color32(gradient_.Evaluate(timeOf(vertex)));
                mesh.vertices.push_back(vertex);
            }
            // A fan from the first corner: four corners give 0 1 2 and 0 2 3, and fewer than three
            // give nothing.
            for (std::uint32_t i = 2; i < shape_.size(); ++i) mesh.AddTriangle(base, base + i - 1, base + i);
        }
    }
}

ELEMENT(CustomRotatedGradient, MeshEffect, SetColors, SetAngle)

}  // namespace ui
