/*
 * Collects vertices and the indices that join them to triangles. Both ways to add a quad end in
 * Append, which shifts the new indices behind the vertices already there.
 */
#include "engine/render/mesh.h"

#include <algorithm>

namespace engine {

void Mesh::Clear() {
    // The vectors keep their memory, so refilling a mesh of similar size allocates nothing.
    vertices.clear();
    indices.clear();
}

void Mesh::ReserveQuads(std::size_t count) {
    vertices.reserve(4 * count);
    indices.reserve(6 * count);
}

// Unlike in Append, the indices count from the start of the mesh and are stored unshifted.
void Mesh::AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
    indices.insert(indices.end(), {a, b, c});
}

void Mesh::AddQuad(const Vertex (&corners)[4]) {
    // Both triangles share the diagonal from corner 0 to corner 2.
    static constexpr std::uint32_t joined[] = {0, 1, 2, 2, 3, 0};
    Append(corners, joined);
}

void Mesh::AddQuad(const Rect& rect, const Rect& uv, Color32 color) {
    const Vec2 low = rect.Min(), high = rect.Max(), uvLow = uv.Min(), uvHigh = uv.Max();
    Vertex corners[4];
    corners[0].position = {low.x, low.y};
    corners[1].position = {low.x, high.y};
    corners[2].position = {high.x, high.y};
    corners[3].position = {high.x, low.y};
    corners[0].uv0 = {uvLow.x, uvLow.y};
    corners[1].uv0 = {uvLow.x, uvHigh.y};
    corners[2].uv0 = {uvHigh.x, uvHigh.y};
    corners[3].uv0 = {uvHigh.x, uvLow.y};
    for (Vertex& corner : corners) corner.color = color;
    AddQuad(corners);
}

// With four vertices present, a quad's 0, 1, 2, 2, 3, 0 becomes 4, 5, 6, 6, 7, 4. The spans must
// not point into this mesh, whose vectors may move while they grow.
void Mesh::Append(std::span<const Vertex> newVertices, std::span<const std::uint32_t> newIndices) {
    const auto first = static_cast<std::uint32_t>(vertices.size());
    vertices.insert(vertices.end(), newVertices.begin(), newVertices.end());
    // All at once: growing one by one would ask for memory several times.
    const std::size_t known = indices.size();
    indices.resize(known + newIndices.size());
    for (std::size_t i = 0; i < newIndices.size(); ++i) indices[known + i] = first + newIndices[i];
}

// Adds to out without clearing it; a quad gives six vertices.
void Mesh::ToTriangles(std::vector<Vertex>& out) const {
    for (const std::uint32_t index : indices) out.push_back(vertices[index]);
}

// Depth is ignored, and vertices without a triangle count too.
Rect Mesh::Bounds() const {
    if (vertices.empty()) return {};
    Vec2 low = vertices[0].position.Xy(), high = low;
    for (const Vertex& vertex : vertices) {
        low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
        high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace engine
