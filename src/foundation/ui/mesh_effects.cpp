/*
 * Rewrites the colours, positions and texture coordinates of a graphic's vertices. The work is
 * done in the Modify methods, which change the given mesh in place, so a later effect on a node
 * starts from what an earlier one left. The SetColors methods store values and mark the mesh; an
 * animated gradient also marks it on each update, since its phase advances only inside Modify.
 * Effects with a value for each corner pick it by the side of a centre on which the vertex lies.
 * The highlight effect also puts a material on the graphic.
 */
#include "foundation/ui/mesh_effects.h"

#include <algorithm>

#include "engine/core/frame_loop.h"

namespace foundation {
namespace {

using engine::Color;
using engine::Color32;
using engine::Mesh;
using engine::Rect;
using engine::Vec2;
using engine::Vertex;

// Channels are cut to whole numbers, not rounded.
Color32 Blend(Color32 from, Color32 to, float t) {
    // Places outside 0 to 1 take the pure colour of the nearer end, which also keeps each channel
    // within a byte. Halfway from 0 to 255 gives 127.
    t = std::clamp(t, 0.0f, 1.0f);
    const auto channel = [t](int a, int b) {
        return static_cast<std::uint8_t>(static_cast<float>(a) + t * static_cast<float>(b - a));
    };
    return {channel(from.r, to.r), channel(from.g, to.g), channel(from.b, to.b), channel(from.a, to.a)};
}

// Filled by position in the callers, so the order of the fields must match theirs.
template <class Value>
struct Corners {
    Value TopLeft, TopRight, BottomLeft, BottomRight;
};

// Calls `paint` with every vertex and the value of its corner.
template <class Value, class Paint>
void PaintCorners(Mesh& mesh, const engine::RectTransform& box, const Corners<Value>& corners, bool multipleLines,
                  Paint paint) {
    const Vec2 center = box.Area().Center();
    for (std::size_t i = 0; i < mesh.vertices.size(); ++i) {
        Vertex& vertex = mesh.vertices[i];
        if (multipleLines) {
            // Vertices come in fours, one quad after the other. The heights of the first and third
            // give the middle, so these two must be opposite corners. The index is capped for an
            // incomplete last quad: with 6 vertices, the quad at 4 uses vertex 5.
            const std::size_t quad = i - i % 4;
            const float middle = (mesh.vertices[quad].position.y +
                                  mesh.vertices[std::min(quad + 2, mesh.vertices.size() - 1)].position.y) /
                                 2;
            paint(vertex, vertex.position.y > middle ? corners.TopLeft : corners.BottomLeft);
        } else {
            // A vertex exactly on the centre line counts as left, or as bottom.
            const bool right = vertex.position.x > center.x;
            const bool top = vertex.position.y > center.y;
            paint(vertex, top ? (right ? corners.TopRight : corners.TopLeft)
                              : (right ? corners.BottomRight : corners.BottomLeft));
        }
    }
}

}  // namespace

void CustomGradientEffect::SetColors(Color32 start, Color32 end) {
    startColor_ = start;
    endColor_ = end;
    MarkMesh();
}

void CustomGradientEffect::OnUpdate() {
    if (AnimateColor) MarkMesh();
}

void CustomGradientEffect::Modify(Mesh& mesh) {
    // By where it is and not by turning round: after a long frame the way back may take several short ones.
    if (phase_ > 1) direction_ = -1;
    if (phase_ < 0) direction_ = 1;
    // Half the delta time, so one way from 0 to 1 takes two units of it. The step belongs to the
    // call and not to the frame: each rebuild of the mesh moves the phase.
    phase_ += engine::FrameLoop::Current().DeltaTime() * direction_ * 0.5f;

    const Rect bounds = mesh.Bounds();
    // A mesh without extent counts as all at the start, which avoids a division by zero.
    const auto along = [](float value, float from, float length) { return length > 0 ? (value - from) / length : 0; };
    for (Vertex& vertex : mesh.vertices) {
        if (GradientType == Type::Vertical) {
            // Place 0 is the lower edge, hence the end colour comes first in the blend.
            const float place = along(vertex.position.y, bounds.y, bounds.height) - Offset;
            vertex.color = Blend(endColor_, startColor_, place);
            continue;
        }
        // Animated, the place runs from 0 to about 2, and what lies beyond 1 blends back to the
        // start colour. With phase 0.5 and no offset, the left end is halfway to the end colour,
        // the middle has reached it, and the right end at 1.5 is halfway back.
        float place = along(vertex.position.x, bounds.x, bounds.width) - Offset;
        if (AnimateColor) place += phase_;
        vertex.color =
            AnimateColor && place > 1 ? Blend(endColor_, startColor_, place - 1) : Blend(startColor_, endColor_, place);
    }
}

void FlipEffect::Modify(Mesh& mesh) {
    const Vec2 center = Box().Area().Center();
    for (Vertex& vertex : mesh.vertices) {
        // Mirrors about the centre of the box, not of the mesh: with the centre at 50, 10 becomes
        // 90. One axis alone reverses the winding of the triangles, both together restore it.
        if (Horizontal) vertex.position.x = 2 * center.x - vertex.position.x;
        if (Vertical) vertex.position.y = 2 * center.y - vertex.position.y;
    }
}

void GradientEffect::SetColors(Color topLeft, Color topRight, Color bottomLeft, Color bottomRight) {
    TopLeftColor = topLeft;
    TopRightColor = topRight;
    BottomLeftColor = bottomLeft;
    BottomRightColor = bottomRight;
    MarkMesh();
}

void GradientEffect::Modify(Mesh& mesh) {
    const Corners<Color> colors{TopLeftColor, TopRightColor, BottomLeftColor, BottomRightColor};
    PaintCorners(mesh, Box(), colors, MultipleLines,
                 [](Vertex& vertex, const Color& color) { vertex.color = Color32(color); });
}

void GradientEffectAlpha::SetColors(std::int32_t topLeft, std::int32_t topRight, std::int32_t bottomLeft,
                                    std::int32_t bottomRight) {
    TopLeftAlpha = topLeft;
    TopRightAlpha = topRight;
    BottomLeftAlpha = bottomLeft;
    BottomRightAlpha = bottomRight;
    MarkMesh();
}

void GradientEffectAlpha::Modify(Mesh& mesh) {
    const Corners<std::int32_t> alphas{TopLeftAlpha, TopRightAlpha, BottomLeftAlpha, BottomRightAlpha};
    PaintCorners(mesh, Box(), alphas, MultipleLines, [](Vertex& vertex, std::int32_t alpha) {
        // Clamped before the cast, as 300 would otherwise wrap round to 44. Only the alpha is
        // written, so colours from an earlier effect remain.
        vertex.color.a = static_cast<std::uint8_t>(std::clamp(alpha, 0, 255));
    });
}

void ImageFillExtension::Modify(Mesh& mesh) {
    if (mesh.Empty()) return;
    // Bounds and texture range are taken before the first vertex moves; the loop below measures
    // every vertex against the uncut picture.
    const Rect area = mesh.Bounds();
    Vec2 uvLow{mesh.vertices[0].uv0.x, mesh.vertices[0].uv0.y}, uvHigh = uvLow;
    for (const Vertex& vertex : mesh.vertices) {
        uvLow = {std::min(uvLow.x, vertex.uv0.x), std::min(uvLow.y, vertex.uv0.y)};
        uvHigh = {std::max(uvHigh.x, vertex.uv0.x), std::max(uvHigh.y, vertex.uv0.y)};
    }
    // The floor keeps the division below defined for a picture without width or height.
    const Vec2 size{std::max(area.width, 0.001f), std::max(area.height, 0.001f)};
    const Vec2 center = area.Center(), low = area.Min(), high = area.Max();
    for (Vertex& vertex : mesh.vertices) {
        const bool right = vertex.position.x > center.x;
        const bool top = vertex.position.y > center.y;
        const Vec2 offset =
            top ? (right ? TopRightOffset : TopLeftOffset) : (right ? BottomRightOffset : BottomLeftOffset);
        // Turns the shift into texture units: 10 on a picture 100 wide, whose texture runs from 0
        // to 1, is 0.1. The clamps then hold both within the old limits, so an offset outwards has
        // no effect.
        const Vec2 uvOffset = (uvHigh - uvLow) * offset / size;
        vertex.position.x = std::clamp(vertex.position.x + offset.x, low.x, high.x);
        vertex.position.y = std::clamp(vertex.position.y + offset.y, low.y, high.y);
        vertex.uv0.x = std::clamp(vertex.uv0.x + uvOffset.x, uvLow.x, uvHigh.x);
        vertex.uv0.y = std::clamp(vertex.uv0.y + uvOffset.y, uvLow.y, uvHigh.y);
    }
}

void SetUpHighlightAnimation::Init() {
    auto* graphic = Owner().Get<engine::Graphic>();
    if (!graphic) return;
    // Each call makes a new material from the present values. Fields changed later show only after
    // another Init.
    auto material = std::make_shared<engine::Material>(engine::Shader::Highlight);
    material->SetVector("_Direction", {Direction.x, Direction.y, FadeOnBothSides ? -1.0f : 0.0f, 0});
    material->SetColor("_Color", BandColor);
    material->SetFloat("_Width", BandWidth);
    material->SetFloat("_CicleTime", CicleTime);
    material->SetFloat("_TimeStep", TimeStep);
    graphic->SetMaterial(std::move(material));
}

void SetUpHighlightAnimation::RemoveAnimation() {
    if (auto* graphic = Owner().Get<engine::Graphic>()) graphic->SetMaterial(nullptr);
}

void SetUpHighlightAnimation::Modify(Mesh& mesh) {
    for (Vertex& vertex : mesh.vertices) {
        // Overwrites uv1 with the vertex's position. SetUv2Effect writes the same field, so with
        // both on a node the later one wins.
        vertex.uv1 = vertex.position.Xy();
    }
}

void SetUv2Effect::Modify(Mesh& mesh) {
    for (Vertex& vertex : mesh.vertices) {
        // The offset is added before the tiling and so is scaled by it: 0.5 with offset 0.25 and
        // tiling 2 gives 1.5.
        vertex.uv1 = {(vertex.uv0.x + Offset.x) * Tiling.x, (vertex.uv0.y + Offset.y) * Tiling.y};
    }
}

void VertexColorEffect::Modify(Mesh& mesh) {
    // Without colours the mesh stays as it is; the remainder below would divide by zero.
    if (Colors.empty()) return;
    for (std::size_t i = 0; i < mesh.vertices.size(); ++i) {
        mesh.vertices[i].color = Color32(Colors[i % Colors.size()]);
    }
}

}  // namespace foundation
