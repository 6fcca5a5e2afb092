#include "foundation/ui/ui_border.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace foundation {
namespace {

using engine::Mesh;
using engine::Vec2;

// Zero for what is too short to have a direction.
Vec2 Unit(Vec2 v) {
    const float length = v.Length();
    return length > 0.00001f ? v / length : Vec2();
}

// Walks the outline clockwise and leaves a pair of vertices at each step, the outer one first.
class Band {
public:
    Band(Mesh& mesh, engine::Color32 color, float width) : mesh_(mesh), color_(color), width_(width) {}

    void Pair(Vec2 outer, Vec2 inner) {
        for (const Vec2 place : {outer, inner}) {
            engine::Vertex vertex;
            vertex.position = engine::Vec3(place);
            vertex.color = color_;
            mesh_.vertices.push_back(vertex);
        }
        const auto count = static_cast<std::uint32_t>(mesh_.vertices.size());
        if (count < 4) return;
        mesh_.AddTriangle(count - 4, count - 2, count - 1);
        mesh_.AddTriangle(count - 1, count - 3, count - 4);
    }

    // The pair at `place` on a side that leads in this direction.
    void Side(Vec2 place, Vec2 direction) { Pair(place, place + Inward(direction) * width_); }

    // A quarter circle. With an inner corner, all its inner vertices lie there.
    void Arc(Vec2 from, Vec2 to, int pieces, const Vec2* innerCorner) {
        const Vec2 chord = to - from;
        const Vec2 center = from + chord / 2 + Inward(chord) * (chord.Length() / 2);
        const Vec2 start = from - center;
        for (int i = 0; i <= pieces; ++i) {
            const float angle = -std::numbers::pi_v<float> / 2 * static_cast<float>(i) / static_cast<float>(pieces);
            const float cosine = std::cos(angle), sine = std::sin(angle);
            const Vec2 spoke{start.x * cosine - start.y * sine, start.x * sine + start.y * cosine};
            const Vec2 outer = center + spoke;
            Pair(outer, innerCorner ? *innerCorner : outer - Unit(spoke) * width_);
        }
    }

    // Leads the texture along the middle of the band.
    void Texture(Vec2 tiling) {
        auto& vertices = mesh_.vertices;
        const auto middle = [&](std::size_t i) { return (vertices[i].position + vertices[i + 1].position) / 2; };
        float length = 0;
        for (std::size_t i = 0; i < vertices.size(); i += 2) {
            if (i > 0) length += (middle(i) - middle(i - 2)).Length();
            vertices[i].uv0 = {length, 0};
        }
        for (std::size_t i = 0; i < vertices.size(); i += 2) {
            const float along = length > 0 ? vertices[i].uv0.x / length * tiling.y : 0;
            vertices[i].uv0 = {along, 0};
            vertices[i + 1].uv0 = {along, tiling.x};
        }
    }

private:
    static Vec2 Inward(Vec2 direction) { return Unit({direction.y, -direction.x}); }

    Mesh& mesh_;
    engine::Color32 color_;
    float width_;
};

}  // namespace

void UIBorder::BuildMesh(Mesh& mesh) {
    const engine::Rect area = Box().PixelAlignedArea();
    const Vec2 low = area.Min(), high = area.Max();
    const float reach = std::max(width_, cornerRadius_);  // where the sides end, from the corner
    const int pieces = std::max(cornerSegment_, 1);
    Band band(mesh, engine::Color32(GetColor()), width_);

    // The corners clockwise from the top left one, each with the direction in which the border comes to it.
    const struct {
        Vec2 place, direction;
    } corners[] = {{{low.x, high.y}, {0, 1}}, {high, {1, 0}}, {{high.x, low.y}, {0, -1}}, {low, {-1, 0}}};
    band.Side({low.x, low.y + reach}, {0, 1});
    for (const auto& [corner, direction] : corners) {
        const Vec2 onward{direction.y, -direction.x};
        const Vec2 end = corner + onward * reach;
        band.Side(corner - direction * reach, direction);
        if (width_ > cornerRadius_) {
            const Vec2 inner = corner + (onward - direction) * width_;
            band.Arc(corner - direction * cornerRadius_, corner + onward * cornerRadius_, pieces, &inner);
            band.Pair(end, inner);
        } else {
            band.Arc(corner - direction * reach, end, pieces, nullptr);
        }
    }
    band.Texture(tiling_);
}

}  // namespace foundation
