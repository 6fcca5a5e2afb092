#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/core/geometry.h"

namespace engine {

struct Vec4 {
    float x = 0, y = 0, z = 0, w = 0;

    constexpr bool operator==(const Vec4&) const = default;
};

// A corner of a graphic. uv0 is its place in the texture, uv1 the one within the graphic, for materials that read it.
// Every frame that moves copies thousands of them, so there is nothing in it that isn't drawn.
struct Vertex {
    Vec3 position;
    Color32 color;
    Vec2 uv0, uv1;
};

// Triangles with their vertices: what a graphic looks like, in the graphic's own space (y grows upwards). Built when
// the graphic changes, kept while it rests.
class Mesh {
public:
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;

    void Clear();
    // Memory for so many quads in all.
    void ReserveQuads(std::size_t count);
    bool Empty() const { return indices.empty(); }

    void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c);
    // A rectangle with its part of a texture. The corners come in the order bottom left, top left, top right, bottom
    // right.
    void AddQuad(const Rect& rect, const Rect& uv, Color32 color);
    // Four vertices in that order, joined to two triangles.
    void AddQuad(const Vertex (&corners)[4]);
    // Appends vertices with indices that count from the first of them.
    void Append(std::span<const Vertex> newVertices, std::span<const std::uint32_t> newIndices);

    // The mesh with three vertices of its own for each triangle, as effects like to read it.
    void ToTriangles(std::vector<Vertex>& out) const;

    // The smallest rectangle around all vertices.
    Rect Bounds() const;
};

}  // namespace engine
