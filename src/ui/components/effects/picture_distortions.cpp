/*
 * Two effects that reshape a picture within its box. One shifts the four corners it has; the other
 * throws the mesh away and builds a grid, since a bent texture needs more corners than four.
 */
#include "ui/components/effects/picture_distortions.h"

#include <algorithm>
#include <cmath>

#include "engine/views/element.h"

namespace ui {

using namespace engine;

void UIDistortedImage::Pull(int corner, Vec2 by) {
    offsets_[corner] = by;
    MarkMesh();
}

void UIDistortedImage::Modify(Mesh& mesh) {
    for (std::size_t i = 0; i < std::min<std::size_t>(mesh.vertices.size(), 4); ++i) {
        // Offsets are shares of the box: 0.1 moves a corner by 20 in a width of 200.
        mesh.vertices[i].position = mesh.vertices[i].position + Vec3(offsets_[i] * Box().Size());
    }
}

void UIPerspectiveProjection::Modify(Mesh& mesh) {
    if (mesh.vertices.size() < 4) return;
    // Opposite corners, copied before the mesh is cleared; they hold the sprite's range in the
    // texture.
    const Vertex low = mesh.vertices[0], high = mesh.vertices[2];
    mesh.Clear();
    const Rect area = Box().Area();
    // Lines, not cells: 6 divisions give 8 lines and 7 cells. At least 2, so the divisions by rows
    // - 1 and columns - 1 hold.
    const std::uint32_t columns = divisionX + 2, rows = divisionY + 2;
    for (std::uint32_t row = 0; row < rows; ++row) {
        const float v = static_cast<float>(row) / static_cast<float>(rows - 1);
        const float breadth = std::pow(std::max(1 - intensity, 0.0f), v);
        // With intensity 0.5, the middle row has breadth 0.71 and height 0.59, and the top row 0.5
        // and 1. Near zero the quotient would become 0 / 0, so v stands in.
        const float height = std::abs(intensity) < 1e-6f ? v : (1 - breadth) / intensity;
        for (std::uint32_t column = 0; column < columns; ++column) {
            const float u = static_cast<float>(column) / static_cast<float>(columns - 1);
            // A negative intensity makes rows broader than the box; they are cut at its sides.
            const float across = std::clamp((1 - breadth) / 2 + breadth * u, 0.0f, 1.0f);
            Vertex& vertex = mesh.vertices.emplace_back(low);
            vertex.position = {area.x + area.width * across, area.y + area.height * height, 0};
            // Sprites share their texture: the grid covers only the sprite's own part of it.
            vertex.uv0 = {Lerp(low.uv0.x, high.uv0.x, u), Lerp(low.uv0.y, high.uv0.y, v)};
            if (row + 1 == rows || column + 1 == columns) continue;
            const std::uint32_t at = row * columns + column;
            mesh.AddTriangle(at, at + columns, at + columns + 1);
            mesh.AddTriangle(at + columns + 1, at + 1, at);
        }
    }
}

ELEMENT(UIDistortedImage, MeshEffect, SetTopLeft, SetTopRight, SetBottomLeft, SetBottomRight)
ELEMENT(UIPerspectiveProjection, MeshEffect, intensity, divisionX, divisionY)

}  // namespace ui
